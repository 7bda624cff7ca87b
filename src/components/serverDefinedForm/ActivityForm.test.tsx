import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { FormField } from '@/database/tables/jsonColumnContents';
import type { FormDefinition } from '@/store/recordTypes';
import { createSampleFormField as field } from '../../../tests/helpers/sampleFormField';
import { Button } from '../Button';
import * as fields from '../fields/TextField';
import { ActivityForm } from './ActivityForm';
import type { FormValues } from './fieldRules';
import { useActivityForm } from './useActivityForm';

const definition = (...forms: FormField[][]): FormDefinition => ({
  ...{ id: 'f1', name: 'Form', description: '', sv_id: 1, created_at: 0, updated_at: 0 },
  dataKey: 'MilkingSessionActivityForm',
  forms,
});

function TestForm({ of, save }: { of: FormDefinition; save: (values: FormValues) => unknown }) {
  const form = useActivityForm(of);
  return (
    <>
      <ActivityForm form={form} />
      <Button label="Save" onPress={form.submit(save)} />
    </>
  );
}

const type = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);

it('typing renders only the changed field and the formulas that depend on it', async () => {
  const renderedLabels: string[] = [];
  const { TextField } = fields;
  jest.spyOn(fields, 'TextField').mockImplementation((props) => {
    renderedLabels.push(props.label);
    return TextField(props);
  });
  const many = Array.from({ length: 58 }, (_, at) => field(`Field ${at}`, 5));
  const twice = field('Twice', 19, { formulaExpression: 'Amount * 2' });
  await render(<TestForm of={definition([field('Amount', 5), twice, ...many])} save={jest.fn()} />);
  expect(new Set(renderedLabels).size).toBe(60);

  renderedLabels.length = 0;
  await type('Field 7', '1');
  expect(new Set(renderedLabels)).toEqual(new Set(['Field 7']));

  renderedLabels.length = 0;
  await type('Amount', '4');
  expect(new Set(renderedLabels)).toEqual(new Set(['Amount', 'Twice']));
  expect(screen.getByLabelText('Twice')).toHaveTextContent(/8/);
});

it('shows an error for an amount above the limit that another field sets, until one of them is corrected', async () => {
  const save = jest.fn();
  const used = field('Used', 5, { rules: [{ name: 'max', max: 'Yield' }] });
  await render(<TestForm of={definition([field('Yield', 5), used])} save={save} />);
  await type('Used', '9');
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  await waitFor(() => expect(save).toHaveBeenCalledTimes(1));

  await type('Yield', '8.5');
  expect(await screen.findByText('Must be 8.5 or less')).toBeTruthy();
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  await type('Yield', '9');
  await waitFor(() => expect(screen.queryByText(/^Must be/)).toBeNull());
  expect(save).toHaveBeenCalledTimes(1);
});

it('ignores unknown field types, and invalid patterns and formulas', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const save = jest.fn();
  const damagedDefinition = definition(
    [
      field('Plain', 1, { rules: null as never, selectionValues: null as never }),
      field('Future', 99),
      field('Pattern', 1, { rules: [{ name: 'pattern', pattern: '(' }] }),
      field('Broken', 19, { formulaExpression: 'Plain *' }),
      field('Plain', 1),
    ],
    [],
  );
  await render(<TestForm of={damagedDefinition} save={save} />);
  await type('Plain', 'a');
  await type('Pattern', 'b');
  await fireEvent.press(screen.getByRole('button', { name: 'Save' }));

  const answers = { Plain: 'a', Future: null, Pattern: 'b', Broken: null };
  await waitFor(() => expect(save).toHaveBeenCalledWith(answers));
});

import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { setTranslations } from '@/localization/i18n';
import { Fields, useFields } from './Fields';
import { minLengthUnlessEmpty } from './validators';

function Form() {
  const form = useFields({ defaultValues: { EID: '' }, validateOnChange: true });
  return (
    <Fields
      form={form}
      fields={[{ name: 'EID', label: 'EID', checks: [minLengthUnlessEmpty(3)] }]}
    />
  );
}

test('a value is checked while it is typed; the message follows the language', async () => {
  await render(<Form />);
  // A message that came when the field is left would move the next control from under the finger.
  await fireEvent.changeText(screen.getByLabelText('Electronic ID'), 'AB');
  const message = await screen.findByRole('alert');
  expect(message).toHaveTextContent(/3/);

  await act(() => setTranslations({ MIN_LIMIT_MESSAGE: 'Al menos $ signos' }));
  expect(screen.getByRole('alert')).toHaveTextContent('Al menos 3 signos');
});

import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { setTranslations } from '@/localization/i18n';
import { FormFields, useFormFields } from './FormFields';
import { minLengthUnlessEmpty } from './validators';

function Form() {
  const form = useFormFields({ defaultValues: { EID: '' }, validateOnChange: true });
  return (
    <FormFields
      form={form}
      fields={[{ name: 'EID', label: 'EID', checks: [minLengthUnlessEmpty(3)] }]}
    />
  );
}

test('validateOnChange checks a value while it is typed, and its message follows the language', async () => {
  await render(<Form />);
  // The form checks the value while the user types. If the error message appeared only when the
  // user leaves the field, it would move the button that the user is tapping.
  await fireEvent.changeText(screen.getByLabelText('Electronic ID'), 'AB');
  const message = await screen.findByRole('alert');
  expect(message).toHaveTextContent(/3/);

  await act(() => setTranslations({ MIN_LIMIT_MESSAGE: 'Al menos $ signos' }));
  expect(screen.getByRole('alert')).toHaveTextContent('Al menos 3 signos');
});

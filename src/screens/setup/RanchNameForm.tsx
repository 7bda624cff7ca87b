import { Button } from '@/components/Button';
import {
  type FieldDefinition,
  FormFields,
  useFormFields,
  useLateDefaultValue,
} from '@/components/fields/FormFields';
import { matchesPattern, requiredWithMessage } from '@/components/fields/validators';
import { useTranslate } from '@/localization/i18n';
import { validInput } from '@/utils/inputPatterns';

const name: FieldDefinition<{ RANCH_NAME: string }> = {
  name: 'RANCH_NAME',
  label: 'RANCH_NAME',
  placeholder: 'PLACEHOLDER_RANCH_NAME',
  required: true,
  checks: [
    requiredWithMessage('RANCH_NAME_REQUIRED'),
    matchesPattern(validInput, 'ONLY_NUMBERS_ALPHANUMERIC_ALLOWED'),
  ],
  maxLength: 25,
  autoComplete: 'organization',
};

interface Props {
  /** Name of the user's existing ranch, which can't be changed here. Empty if the ranch is new. */
  value: string;
  loading: boolean;
  onSubmit: (name: string) => unknown;
}

export function RanchNameForm({ value, loading, onSubmit }: Props) {
  const t = useTranslate();
  const form = useFormFields({ defaultValues: { RANCH_NAME: value } });
  useLateDefaultValue(form, 'RANCH_NAME', value || undefined);
  const submit = form.submit(({ RANCH_NAME }) => onSubmit(RANCH_NAME));
  const locked = () => value !== '';
  return (
    <>
      <FormFields form={form} fields={[{ ...name, locked }]} onSubmit={submit} />
      <Button label={t('NEXT')} onPress={submit} loading={loading} />
    </>
  );
}

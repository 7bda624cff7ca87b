import { useForm } from 'react-hook-form';
import { Button } from '@/components/Button';
import { matches } from '@/components/fields/checks';
import { type FormField, FormFields } from '@/components/fields/FormFields';
import { useTranslate } from '@/localization/i18n';
import { validInput } from '@/utils/patterns';

const field: FormField<'RANCH_NAME'> = {
  name: 'RANCH_NAME',
  label: 'RANCH_NAME',
  placeholder: 'PLACEHOLDER_RANCH_NAME',
  required: true,
  checks: [
    (name) => (name ? undefined : 'RANCH_NAME_REQUIRED'),
    matches(validInput, 'ONLY_NUMBERS_ALPHANUMERIC_ALLOWED'),
  ],
  maxLength: 25,
  autoComplete: 'organization',
};

interface Props {
  /** The name of a ranch that exists already; it can't be changed here. */
  value: string;
  loading: boolean;
  onSubmit: (name: string) => unknown;
}

export function RanchNameForm({ value, loading, onSubmit }: Props) {
  const t = useTranslate();
  const form = useForm({ values: { RANCH_NAME: value } });
  const submit = form.handleSubmit(({ RANCH_NAME }) => onSubmit(RANCH_NAME));
  const disabled = loading || value !== '';
  return (
    <>
      <FormFields form={form} fields={[{ ...field, disabled }]} onSubmit={submit} />
      <Button label={t('NEXT')} onPress={submit} loading={loading} />
    </>
  );
}

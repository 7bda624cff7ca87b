import { Button } from '@/components/Button';
import { type Field, Fields, useFields, usePreset } from '@/components/fields/Fields';
import { matches, requiredWith } from '@/components/fields/validators';
import { useTranslate } from '@/localization/i18n';
import { validInput } from '@/utils/patterns';

const name: Field<{ RANCH_NAME: string }> = {
  name: 'RANCH_NAME',
  label: 'RANCH_NAME',
  placeholder: 'PLACEHOLDER_RANCH_NAME',
  required: true,
  checks: [
    requiredWith('RANCH_NAME_REQUIRED'),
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
  const form = useFields({ start: { RANCH_NAME: value } });
  usePreset(form, 'RANCH_NAME', value || undefined);
  const submit = form.submit(({ RANCH_NAME }) => onSubmit(RANCH_NAME));
  const locked = () => value !== '';
  return (
    <>
      <Fields form={form} fields={[{ ...name, locked }]} onSubmit={submit} />
      <Button label={t('NEXT')} onPress={submit} loading={loading} />
    </>
  );
}

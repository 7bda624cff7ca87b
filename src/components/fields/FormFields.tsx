import { Controller, type FieldValues, type Path, type UseFormReturn } from 'react-hook-form';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import { type Check, faultOf, required } from './checks';
import { TextField, type TextFieldProps } from './TextField';

type Look = Omit<
  TextFieldProps,
  'label' | 'placeholder' | 'value' | 'onChange' | 'error' | 'returnKeyType' | 'ref'
>;

export interface FormField<Name extends string> extends Look {
  name: Name;
  label: TranslationKey;
  placeholder: TranslationKey;
  /** In their order: the first that fails is shown. */
  checks?: readonly Check[];
  /** Blanks around the text never reach the form. */
  trims?: boolean;
  /** A field whose check looks at this one, too. */
  checkedWith?: Name;
}

export interface FormFieldsProps<Values extends FieldValues> {
  form: UseFormReturn<Values>;
  fields: readonly FormField<Path<Values>>[];
  /** Asked for by the keyboard's last key. */
  onSubmit: () => unknown;
  onFocus?: () => void;
}

/**
 * The text fields of a form, one under the other; the keyboard leads from each to the next.
 * `<FormFields form={form} fields={[{ name: 'EMAIL', label: 'EMAIL', … }]} onSubmit={form.handleSubmit(save)} />`
 */
export function FormFields<Values extends FieldValues>({
  form,
  fields,
  onSubmit,
  onFocus,
}: FormFieldsProps<Values>) {
  const t = useTranslate();
  return fields.map(
    ({ name, label, placeholder, checks = [], trims, checkedWith, ...look }, index) => {
      const next = fields.slice(index + 1).find(({ disabled }) => !disabled)?.name;
      return (
        <Controller
          key={name}
          control={form.control}
          name={name}
          rules={{
            validate: (value, values) => faultOf(checks, value, values),
            deps: checkedWith,
          }}
          render={({ field, fieldState }) => (
            <TextField
              required={checks.includes(required)}
              {...look}
              ref={field.ref}
              label={t(label)}
              placeholder={t(placeholder)}
              value={field.value}
              onChange={(text) => field.onChange(trims ? text.trim() : text)}
              onFocus={onFocus}
              onBlur={field.onBlur}
              error={fieldState.error && t(fieldState.error.message as TranslationKey)}
              returnKeyType={next ? 'next' : 'go'}
              submitBehavior={next ? 'submit' : 'blurAndSubmit'}
              onSubmitEditing={() => (next ? form.setFocus(next) : onSubmit())}
            />
          )}
        />
      );
    },
  );
}

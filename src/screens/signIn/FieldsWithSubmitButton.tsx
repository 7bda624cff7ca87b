import type { ReactNode } from 'react';
import type { FieldValues } from 'react-hook-form';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { FormFields, type FormFieldsProps } from '@/components/fields/FormFields';
import { spacing } from '@/components/theme';

interface Props<Values extends FieldValues> extends FormFieldsProps<Values> {
  submitLabel: string;
  busy: boolean;
  /** Content between the form fields and the submit button. */
  children?: ReactNode;
}

/**
 * Form fields with a submit button, for example for signing in. Browsers and password managers
 * recognize them as a form.
 */
export function FieldsWithSubmitButton<Values extends FieldValues>({
  submitLabel,
  busy,
  children,
  ...fields
}: Props<Values>) {
  return (
    <View role="form" style={styles.form}>
      <FormFields {...fields} />
      {children}
      <Button label={submitLabel} onPress={fields.onSubmit} loading={busy} />
    </View>
  );
}

const styles = StyleSheet.create({ form: { gap: spacing.field } });

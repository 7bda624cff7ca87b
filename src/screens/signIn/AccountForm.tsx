import type { ReactNode } from 'react';
import type { FieldValues } from 'react-hook-form';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { Fields, type FieldsProps } from '@/components/fields/Fields';
import { space } from '@/components/theme';

interface Props<Values extends FieldValues> extends FieldsProps<Values> {
  submitLabel: string;
  busy: boolean;
  /** Shown between the fields and the button. */
  children?: ReactNode;
}

/** Fields with a submit button, marked as a form for browsers and password managers. */
export function AccountForm<Values extends FieldValues>({
  submitLabel,
  busy,
  children,
  ...fields
}: Props<Values>) {
  return (
    <View role="form" style={styles.form}>
      <Fields {...fields} />
      {children}
      <Button label={submitLabel} onPress={fields.onSubmit} loading={busy} />
    </View>
  );
}

const styles = StyleSheet.create({ form: { gap: space.field } });

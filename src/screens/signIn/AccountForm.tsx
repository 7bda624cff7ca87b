import type { ReactNode } from 'react';
import type { FieldValues } from 'react-hook-form';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { Fields, type FieldsProps } from '@/components/fields/Fields';
import { space } from '@/components/theme';

interface Props<Values extends FieldValues> extends FieldsProps<Values> {
  submitLabel: string;
  busy: boolean;
  /** Stands between the fields and the button. */
  children?: ReactNode;
}

/** Fields with their button; browsers and password managers see one form in them. */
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

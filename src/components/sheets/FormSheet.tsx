import { type ReactNode, useEffect } from 'react';
import type { FieldValues } from 'react-hook-form';
import { View } from 'react-native';
import { FormButtons } from '../FormButtons';
import { type FieldDefinition, FormFields, type FormFieldsState } from '../fields/FormFields';
import { useFormChanged } from '../fields/useFormChanged';
import { Text } from '../Text';
import { spacing } from '../theme';
import { BottomSheet, type SheetProps } from './BottomSheet';

interface Props<Values extends FieldValues> extends SheetProps {
  title: string;
  /** An explanation above the fields. */
  message?: string;
  form: FormFieldsState<Values>;
  fields: readonly FieldDefinition<Values>[];
  saveLabel: string;
  onSave: () => unknown;
  /** True while the form is being saved. `useActionRunner` returns `busy` and `toast`. */
  busy: boolean;
  toast: ReactNode;
  /** Sheets that can open above this one. */
  children?: ReactNode;
}

/**
 * A sheet with a short form. `<FormSheet {...{ open, onClose, form, busy, toast }} fields={[…]} …
 * />`
 */
export function FormSheet<Values extends FieldValues>({
  open,
  onClose,
  title,
  message,
  form,
  fields,
  saveLabel,
  onSave,
  busy,
  toast,
  children,
}: Props<Values>) {
  const unsaved = useFormChanged(form);
  const { reset } = form;
  // If the user closed the sheet without saving, their input is removed when the sheet opens again.
  useEffect(() => {
    if (open) reset();
  }, [open, reset]);
  return (
    <BottomSheet
      open={open}
      onClose={onClose}
      title={title}
      unsaved={unsaved}
      footer={
        // An error is shown beside the buttons, so that it is visible in a long form, too.
        <View style={{ gap: spacing.m }}>
          {toast}
          <FormButtons
            saveLabel={saveLabel}
            onSave={onSave}
            onCancel={() => onClose('button')}
            loading={busy}
          />
        </View>
      }
    >
      {/* A change of the form while it is being saved would be lost. */}
      <View style={{ gap: spacing.field, pointerEvents: busy ? 'none' : 'auto' }}>
        {message && <Text>{message}</Text>}
        <FormFields form={form} fields={fields} onSubmit={onSave} />
      </View>
      {children}
    </BottomSheet>
  );
}

import { type ReactNode, useEffect } from 'react';
import type { FieldValues } from 'react-hook-form';
import { View } from 'react-native';
import { FormButtons } from '../FormButtons';
import { type Field, Fields, type FieldsForm } from '../fields/Fields';
import { useFormChanged } from '../fields/useFormChanged';
import { Text } from '../Text';
import { space } from '../theme';
import { BottomSheet, type SheetProps } from './BottomSheet';

interface Props<Values extends FieldValues> extends SheetProps {
  title: string;
  /** What is asked for, where the fields don't say it. */
  message?: string;
  form: FieldsForm<Values>;
  fields: readonly Field<Values>[];
  saveLabel: string;
  onSave: () => unknown;
  /** These two come from `useAttempt`. */
  busy: boolean;
  toast: ReactNode;
  /** Sheets that open over this one. */
  children?: ReactNode;
}

/** A short form in a sheet. `<FormSheet {...{ open, onClose, form, busy, toast }} fields={[…]} … />` */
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
  // What was typed and given up is gone.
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
        // What was refused is read beside the buttons, however long the form is.
        <View style={{ gap: space.m }}>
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
      <View style={{ gap: space.field }}>
        {message && <Text>{message}</Text>}
        <Fields form={form} fields={fields} onSubmit={onSave} />
      </View>
      {children}
    </BottomSheet>
  );
}

import { useEffect } from 'react';
import { joinTexts } from '@/components/capitalization';
import { type FieldDefinition, useFormFields } from '@/components/fields/FormFields';
import { matchesPattern, required } from '@/components/fields/validators';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import type { SheetProps } from '@/components/sheets/BottomSheet';
import { FormSheet } from '@/components/sheets/FormSheet';
import type { EditableListKind } from '@/constants/choiceLists';
import { addNewCommonEnum, updateCommonEnum } from '@/core/lists/editChoiceLists';
import { useTranslate } from '@/localization/i18n';
import { useChoiceList } from '@/store/ranchDataHooks';
import type { ListValue } from '@/store/recordTypes';
import { useAppDispatch } from '@/store/store';
import { validInput } from '@/utils/inputPatterns';
import { isSameName } from '@/utils/texts';

interface Props extends SheetProps {
  kind: EditableListKind;
  /** The list value that the sheet renames; undefined if it adds one. */
  value?: ListValue;
  onSaved: (text: string) => void;
}

export function ListValueFormSheet({ kind, value, open, onClose, onSaved }: Props) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const values = useChoiceList(kind);
  const { attempt, busy, clearError, toast } = useActionRunner();
  const form = useFormFields({ defaultValues: { Name: '' } });
  const { reset } = form;
  useEffect(() => {
    if (!open) return;
    reset({ Name: value?.name ?? '' });
    clearError();
  }, [open, value, reset, clearError]);

  const name: FieldDefinition<{ Name: string }> = {
    name: 'Name',
    label: 'NAME',
    placeholder: 'CONFIGURATION_PLACEHOLDER',
    maxLength: 50,
    capitalize: false,
    checks: [
      required,
      matchesPattern(validInput, 'ONLY_NUMBERS_ALPHANUMERIC_ALLOWED'),
      (typed) =>
        values.some((other) => other.id !== value?.id && isSameName(other.name, typed))
          ? 'CONFIGURATION_ALREADY_EXISTS'
          : undefined,
    ],
  };

  const save = form.submit(async ({ Name }) => {
    const done = await attempt('lists: save', async () => {
      if (value) await dispatch(updateCommonEnum(value, Name));
      else await dispatch(addNewCommonEnum(kind, Name));
    });
    if (!done) return;
    onClose('button');
    onSaved(t(value ? 'CONFIGURATION_UPDATED_SUCCESS' : 'CONFIGURATION_ADDED_SUCCESS'));
  });

  return (
    <FormSheet
      {...{ open, onClose, form, busy, toast }}
      title={joinTexts(t(value ? 'UPDATE' : 'ADD'), t(kind))}
      fields={[name]}
      saveLabel={t(value ? 'UPDATE' : 'SAVE')}
      onSave={save}
    />
  );
}

import { useState } from 'react';
import { useFormFields } from '@/components/fields/FormFields';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import type { SheetProps } from '@/components/sheets/BottomSheet';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { FormSheet } from '@/components/sheets/FormSheet';
import { addCattleGroup } from '@/core/groups/groupList';
import { useTranslate } from '@/localization/i18n';
import { useCattleGroups } from '@/store/ranchDataHooks';
import { useAppDispatch } from '@/store/store';
import { createGroupNameField } from './groupNameField';

/** Bottom sheet for adding a cattle group. Afterwards, the user can add another one. */
export function AddGroupSheet({ open, onClose }: SheetProps) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const groups = useCattleGroups();
  const { attempt, busy, toast } = useActionRunner();
  const [added, setAdded] = useState(false);
  const form = useFormFields({ defaultValues: { GROUP: '' } });

  const add = form.submit(async ({ GROUP }) => {
    const name = GROUP.trim();
    const done = await attempt('groups: add', () =>
      dispatch(addCattleGroup(name, form.getIdempotencyKey(name))),
    );
    if (!done) return;
    form.reset();
    setAdded(true);
  });

  return (
    <FormSheet
      {...{ open, onClose, form, busy, toast }}
      title={t('ADD_NEW_GROUP')}
      fields={[createGroupNameField(groups, form.wasSent)]}
      saveLabel={t('ADD')}
      onSave={add}
    >
      <ConfirmSheet
        open={added}
        staysOpen
        title={t('ADD_MORE_GROUP')}
        message={t('DO_YOU_WANT_TO_ADD_MORE_GROUP')}
        cancelLabel={t('BACK_TO_GROUPS')}
        onConfirm={() => setAdded(false)}
        onClose={(by) => {
          setAdded(false);
          onClose(by);
        }}
      />
    </FormSheet>
  );
}

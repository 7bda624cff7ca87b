import { useFormFields } from '@/components/fields/FormFields';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import type { SheetProps } from '@/components/sheets/BottomSheet';
import { FormSheet } from '@/components/sheets/FormSheet';
import { addWorker } from '@/core/workers/workerList';
import { useTranslate } from '@/localization/i18n';
import type { Worker } from '@/store/recordTypes';
import { useAppDispatch } from '@/store/store';
import { createWorkerEmailField, workerNameField } from './workerFields';

interface Props extends SheetProps {
  people: readonly Worker[];
  onInvited: () => void;
}

/**
 * Bottom sheet for inviting a worker by e-mail. If the server rejects the invitation, the entered
 * values stay in the form.
 */
export function InviteWorkerSheet({ open, onClose, people, onInvited }: Props) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const { attempt, busy, toast } = useActionRunner();
  const form = useFormFields({ defaultValues: { NAME: '', EMAIL: '' } });

  const invite = form.submit(async ({ NAME, EMAIL }) => {
    const worker = { fullName: NAME, email: EMAIL };
    const done = await attempt('workers: invite', () =>
      dispatch(addWorker(worker, form.getIdempotencyKey(EMAIL))),
    );
    if (!done) return;
    form.reset();
    onInvited();
  });

  return (
    <FormSheet
      {...{ open, onClose, form, busy, toast }}
      title={t('ADD_WORKER')}
      fields={[workerNameField, createWorkerEmailField(people, form.wasSent)]}
      saveLabel={t('ADD')}
      onSave={invite}
    />
  );
}

import { useFields } from '@/components/fields/Fields';
import { useAttempt } from '@/components/hooks/useAttempt';
import type { SheetProps } from '@/components/sheets/BottomSheet';
import { FormSheet } from '@/components/sheets/FormSheet';
import { addWorker } from '@/core/workers/actions';
import { useTranslate } from '@/localization/i18n';
import type { Worker } from '@/store/rows';
import { useAppDispatch } from '@/store/store';
import { newWorkerEmailField, workerNameField } from './workerFields';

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
  const { attempt, busy, toast } = useAttempt();
  const form = useFields({ defaultValues: { NAME: '', EMAIL: '' } });

  const invite = form.submit(async ({ NAME, EMAIL }, key) => {
    const worker = { fullName: NAME, email: EMAIL };
    if (!(await attempt('workers: invite', () => dispatch(addWorker(worker, key))))) return;
    form.reset();
    onInvited();
  });

  return (
    <FormSheet
      {...{ open, onClose, form, busy, toast }}
      title={t('ADD_WORKER')}
      fields={[workerNameField, newWorkerEmailField(people)]}
      saveLabel={t('ADD')}
      onSave={invite}
    />
  );
}

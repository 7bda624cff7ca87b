import { View } from 'react-native';
import { FormButtons } from '@/components/FormButtons';
import { Fields, useFields } from '@/components/fields/Fields';
import { useAttempt } from '@/components/hooks/useAttempt';
import { BottomSheet, type SheetProps } from '@/components/sheets/BottomSheet';
import { space } from '@/components/theme';
import { addWorker } from '@/core/workers/actions';
import { useTranslate } from '@/localization/i18n';
import type { Worker } from '@/store/rows';
import { useAppDispatch } from '@/store/store';
import { nameField, newEmailField } from './workerFields';

interface Props extends SheetProps {
  people: readonly Worker[];
  onInvited: () => void;
}

/** Invites somebody by mail. What is refused stays in the form. */
export function InviteSheet({ open, onClose, people, onInvited }: Props) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const { attempt, busy, toast } = useAttempt();
  const form = useFields({ start: { NAME: '', EMAIL: '' } });

  const invite = form.submit(async ({ NAME, EMAIL }) => {
    const worker = { fullName: NAME, email: EMAIL };
    if (!(await attempt('workers: invite', () => dispatch(addWorker(worker))))) return;
    form.reset();
    onInvited();
  });

  return (
    <BottomSheet
      open={open}
      onClose={onClose}
      title={t('ADD_WORKER')}
      closeButton
      footer={
        <FormButtons
          saveLabel={t('ADD')}
          onSave={invite}
          onCancel={() => onClose('button')}
          loading={busy}
        />
      }
    >
      <View style={{ gap: space.field }}>
        <Fields form={form} fields={[nameField, newEmailField(people)]} onSubmit={invite} />
        {toast}
      </View>
    </BottomSheet>
  );
}

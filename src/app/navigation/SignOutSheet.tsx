import { useEffect, useState } from 'react';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { signOutOnRequest } from '@/core/session/signOut';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch } from '@/store/store';
import { hasUnsentRecords } from '@/sync/push';

interface Props {
  open: boolean;
  onClose: () => void;
  /** A sync has begun since the sheet opened, and signing out would tear its records apart. */
  refused: () => boolean;
}

/** Asks before anything is lost, and first looks whether anything would be. */
export function SignOutSheet({ open, onClose, refused }: Props) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const [wouldLose, setWouldLose] = useState<boolean>();

  useEffect(() => {
    if (!open) return;
    let current = true;
    setWouldLose(undefined);
    void hasUnsentRecords().then((waits) => current && setWouldLose(waits));
    return () => {
      current = false;
    };
  }, [open]);

  const confirm = () => {
    if (!refused()) void dispatch(signOutOnRequest());
  };

  return (
    <ConfirmSheet
      open={open}
      onClose={onClose}
      title={t('SIGN_OUT')}
      message={t('SIGN_OUT_MESSAGE')}
      warningIcon={wouldLose}
      warning={wouldLose ? t('UNSYNC_DATA_MESSAGE') : undefined}
      danger={wouldLose}
      confirmDisabled={wouldLose === undefined}
      onConfirm={confirm}
    />
  );
}

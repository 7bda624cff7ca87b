import { useEffect, useState } from 'react';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { signOutOrShowAlert } from '@/core/session/signOut';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch } from '@/store/store';
import { hasUnsentRecords } from '@/sync/pushUnsentRecords';

interface Props {
  open: boolean;
  onClose: () => void;
  /**
   * If a sync is running, shows a message and returns true, because signing out during a sync could
   * lose records.
   */
  rejectWhileSyncing: () => boolean;
}

/**
 * Asks the user to confirm the sign-out. Shows a warning if the phone has records that were not
 * sent to the server yet.
 */
export function SignOutSheet({ open, onClose, rejectWhileSyncing }: Props) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const [hasUnsentData, setHasUnsentData] = useState<boolean>();

  useEffect(() => {
    if (!open) return;
    let isCurrent = true;
    setHasUnsentData(undefined);
    void hasUnsentRecords().then((hasUnsent) => isCurrent && setHasUnsentData(hasUnsent));
    return () => {
      isCurrent = false;
    };
  }, [open]);

  const confirm = () => {
    if (!rejectWhileSyncing()) void dispatch(signOutOrShowAlert());
  };

  return (
    <ConfirmSheet
      open={open}
      onClose={onClose}
      title={t('SIGN_OUT')}
      message={t('SIGN_OUT_MESSAGE')}
      warningIcon={hasUnsentData}
      warning={hasUnsentData ? t('UNSYNC_DATA_MESSAGE') : undefined}
      danger={hasUnsentData}
      confirmDisabled={hasUnsentData === undefined}
      onConfirm={confirm}
    />
  );
}

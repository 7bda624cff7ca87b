import { useTranslate } from '@/localization/i18n';
import { ConfirmSheet } from './ConfirmSheet';

interface Props {
  open: boolean;
  onClose: () => void;
  /** Somebody gives up what isn't saved. */
  onLeave: () => void;
}

/** The one question before something is lost. */
export function DiscardChangesSheet({ open, onClose, onLeave }: Props) {
  const t = useTranslate();
  return (
    <ConfirmSheet
      open={open}
      onClose={onClose}
      warningIcon
      title={t('UNSAVE_DATA')}
      message={t('LEAVE_MESSAGE')}
      onConfirm={onLeave}
    />
  );
}

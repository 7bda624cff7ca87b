import { useTranslate } from '@/localization/i18n';
import { ConfirmSheet } from './ConfirmSheet';

interface Props {
  open: boolean;
  onClose: () => void;
  /** Called when the user confirms that unsaved changes may be lost. */
  onLeave: () => void;
}

/** Asks the user for a confirmation before unsaved changes are lost. */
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

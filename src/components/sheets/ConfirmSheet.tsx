import { StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { Button, ButtonRow } from '../Button';
import { Icon } from '../icons/Icon';
import { Text } from '../Text';
import { spacing, themeColors } from '../theme';
import { SheetFrame, type SheetProps } from './SheetFrame';
import { runAfterSheetClosed } from './sheetQueue';

interface Props extends SheetProps {
  title: string;
  message?: string;
  /** A warning in red below the message, for example about records that would be lost. */
  warning?: string;
  warningIcon?: boolean;
  /**
   * Label of the confirm button. The default is "Confirm", and the default of `cancelLabel` is
   * "Cancel".
   */
  confirmLabel?: string;
  cancelLabel?: string;
  /**
   * Called when the user has confirmed and the sheet has closed, so that another sheet or screen
   * can open.
   */
  onConfirm: () => void;
  /** Called when the user presses the cancel button. By default, this button closes the sheet. */
  onCancel?: () => void;
  /** Keeps the sheet open after the user has confirmed. */
  staysOpen?: boolean;
  /** Makes the confirm button red, for actions that delete something. */
  danger?: boolean;
  confirmDisabled?: boolean;
}

/**
 * A sheet in which the user confirms or cancels an action.
 * `<ConfirmSheet open={asked} onClose={() => ask(false)} title={t('SIGN_OUT')} onConfirm={signOut} />`
 */
export function ConfirmSheet({
  open,
  onClose,
  title,
  message,
  warning,
  warningIcon = false,
  confirmLabel,
  cancelLabel,
  onConfirm,
  onCancel,
  staysOpen = false,
  danger = false,
  confirmDisabled = false,
}: Props) {
  const t = useTranslate();
  const confirm = () => {
    if (staysOpen) return onConfirm();
    runAfterSheetClosed(onConfirm);
    onClose('button');
  };

  return (
    <SheetFrame
      open={open}
      onClose={onClose}
      label={title}
      testID="logout_sheet_modal"
      footer={
        <ButtonRow>
          <Button
            look="secondary"
            label={cancelLabel ?? t('CANCEL')}
            onPress={onCancel ?? (() => onClose('button'))}
          />
          <Button
            look={danger ? 'danger' : 'primary'}
            label={confirmLabel ?? t('CONFIRM')}
            onPress={confirm}
            disabled={confirmDisabled}
          />
        </ButtonRow>
      }
    >
      <View style={styles.text}>
        {warningIcon && <Icon name="warning" size={32} color={themeColors.warning} />}
        <Text variant="title" role="heading" style={styles.centred}>
          {title}
        </Text>
        {message && <Text style={styles.centred}>{message}</Text>}
        {warning && (
          <Text color={themeColors.errorText} style={styles.centred}>
            {warning}
          </Text>
        )}
      </View>
    </SheetFrame>
  );
}

const styles = StyleSheet.create({
  text: { alignItems: 'center', gap: spacing.m, paddingTop: spacing.s, paddingBottom: spacing.xl },
  centred: { textAlign: 'center' },
});

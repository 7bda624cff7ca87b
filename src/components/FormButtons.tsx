import { StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { Button, ButtonRow } from './Button';
import { DisabledReason } from './DisabledReason';
import { spacing } from './theme';

interface Props {
  onCancel: () => void;
  onSave: () => unknown;
  saveLabel?: string;
  loading?: boolean;
  /**
   * Disables the Cancel and Save buttons while the success message is shown, so that the form isn't
   * saved twice.
   */
  saved?: boolean;
  /** Disables the Save button and shows that the device is offline. */
  offline?: boolean;
}

/** The Cancel and Save buttons below a form. */
export function FormButtons({
  onCancel,
  onSave,
  saveLabel,
  loading = false,
  saved = false,
  offline = false,
}: Props) {
  const t = useTranslate();
  return (
    <View style={styles.buttons}>
      {offline && <DisabledReason text={t('NO_INTERNET')} />}
      <ButtonRow>
        <Button
          look="secondary"
          label={t('CANCEL')}
          onPress={onCancel}
          disabled={loading || saved}
        />
        <Button
          label={saveLabel ?? t('SAVE')}
          onPress={onSave}
          loading={loading}
          disabled={saved || offline}
        />
      </ButtonRow>
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: { gap: spacing.s },
});

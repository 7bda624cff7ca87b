import { StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { Button } from '../Button';
import { Icon } from '../icons/Icon';
import { Text } from '../Text';
import { spacing, themeColors } from '../theme';
import { BottomSheet, type SheetProps } from './BottomSheet';

interface Props extends SheetProps {
  text: string;
  button: string;
  /** Shows a warning icon above the text. Set it to false for explanations. */
  warning?: boolean;
}

/**
 * A sheet with a text and one button.
 * `<MessageSheet open={Boolean(error)} onClose={clear} text={error} button={t('BACK_TO_LISTING')} />`
 */
export function MessageSheet({ open, onClose, text, button, warning = true }: Props) {
  const t = useTranslate();
  return (
    <BottomSheet
      open={open}
      onClose={onClose}
      label={warning ? t('WARNING') : t('MORE_INFORMATION')}
      footer={<Button label={button} onPress={() => onClose('button')} />}
    >
      <View style={styles.content}>
        {warning && (
          <View style={styles.head}>
            <Icon name="warning" size={26} color={themeColors.warning} />
            <Text variant="title" role="heading">
              {t('WARNING')}
            </Text>
          </View>
        )}
        <Text>{text}</Text>
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  content: { gap: spacing.m, paddingBottom: spacing.xl },
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.s },
});

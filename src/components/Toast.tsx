import { useEffect } from 'react';
import { AccessibilityInfo, StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { IconButton } from './IconButton';
import { Icon } from './icons/Icon';
import { Text } from './Text';
import { cornerRadius, shadowStyles, size, spacing, themeColors } from './theme';
import { useHasLargeText } from './userTextSize';

const looks = {
  success: { icon: 'check', color: themeColors.action },
  error: { icon: 'error', color: themeColors.danger },
} as const;

interface Props {
  text: string;
  kind?: keyof typeof looks;
  /**
   * Called when the user presses the close button. Without this function, the toast has no close
   * button.
   */
  onClose?: () => void;
}

/**
 * A message that an action has succeeded or failed.
 * `<Screen toast={error && <Toast kind="error" text={error} onClose={clear} />}>`
 */
export function Toast({ text, kind = 'success', onClose }: Props) {
  const t = useTranslate();
  useEffect(() => AccessibilityInfo.announceForAccessibility(text), [text]);
  const { icon, color } = looks[kind];
  const largeText = useHasLargeText();
  return (
    <View role="alert" style={styles.toast}>
      <View style={[styles.panel, largeText && styles.narrow, { backgroundColor: color }]}>
        <Icon name={icon} size={20} color={themeColors.onAction} />
      </View>
      <Text color={themeColors.title} style={[styles.text, onClose && styles.besideButton]}>
        {text}
      </Text>
      {onClose && (
        <IconButton
          icon="close"
          iconSize={20}
          label={t('CLOSE')}
          onPress={onClose}
          style={styles.close}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  toast: {
    flexDirection: 'row',
    minHeight: size.field,
    overflow: 'hidden',
    borderRadius: cornerRadius.field,
    backgroundColor: themeColors.page,
    ...shadowStyles.floating,
  },
  panel: { width: size.field, alignItems: 'center', justifyContent: 'center' },
  narrow: { width: spacing.xl },
  text: { flex: 1, alignSelf: 'center', paddingVertical: spacing.m, paddingHorizontal: spacing.m },
  // The close button has enough space around its icon.
  besideButton: { paddingRight: 0 },
  close: { alignSelf: 'center', marginRight: spacing.xs },
});

import { useEffect } from 'react';
import { AccessibilityInfo, StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { IconButton } from './IconButton';
import { Icon } from './icons/Icon';
import { Text } from './Text';
import { radius, shadow, size, space, tone } from './theme';

const looks = {
  success: { icon: 'check', color: tone.action },
  error: { icon: 'error', color: tone.danger },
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
  return (
    <View role="alert" style={styles.toast}>
      <View style={[styles.panel, { backgroundColor: color }]}>
        <Icon name={icon} size={20} color={tone.onAction} />
      </View>
      <Text color={tone.title} style={styles.text}>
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
    borderRadius: radius.field,
    backgroundColor: tone.page,
    ...shadow.floating,
  },
  panel: { width: size.field, alignItems: 'center', justifyContent: 'center' },
  text: { flex: 1, alignSelf: 'center', paddingVertical: space.m, paddingHorizontal: space.m },
  close: { alignSelf: 'center', marginRight: space.xs },
});

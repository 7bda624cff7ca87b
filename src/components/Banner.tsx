import { createContext, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { colors } from '@/constants/colors';
import { Icon } from './icons/Icon';
import type { IconName } from './icons/icons';
import { Text } from './Text';
import { cornerRadius, spacing, themeColors } from './theme';

/**
 * The app's banners, such as the one for a lost connection. The focused screen shows them above its
 * footer.
 */
export const BannerContext = createContext<React.ReactNode>(null);

const looks = {
  info: { icon: 'info', background: colors.lightBlue, color: themeColors.link },
  warning: { icon: 'warning', background: colors.cardBgColor, color: themeColors.text },
  error: { icon: 'warning', background: colors.redBgColor, color: themeColors.text },
} satisfies Record<string, { icon: IconName; background: string; color: string }>;

interface Props {
  text: string;
  kind?: keyof typeof looks;
  icon?: IconName;
  /** A button after the banner's text: a close button, or a `Button` with the look "quiet". */
  action?: ReactNode;
}

/**
 * A message that stays on the screen while it applies, such as "offline".
 * `<Banner kind="error" text={t('SYNC_ERROR')} />`
 */
export function Banner({ text, kind = 'info', icon, action }: Props) {
  const look = looks[kind];
  return (
    <View role="status" style={[styles.banner, { backgroundColor: look.background }]}>
      <Icon name={icon ?? look.icon} size={20} color={look.color} />
      <Text variant="caption" color={look.color} style={styles.text}>
        {text}
      </Text>
      {action}
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.m,
    minHeight: 44,
    paddingHorizontal: spacing.l,
    paddingVertical: spacing.s,
    borderRadius: cornerRadius.field,
  },
  text: { flex: 1 },
});

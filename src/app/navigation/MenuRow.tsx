import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import type { IconName } from '@/components/icons/icons';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { cornerRadius, size, spacing, themeColors } from '@/components/theme';
import { useHasLargeText } from '@/components/userTextSize';

interface Props {
  label: string;
  icon: IconName;
  badge?: string;
  /**
   * Colour of the text and the icon of the last menu entry, "Sign out". All other entries have the
   * default colours and a line below them.
   */
  color?: string;
  onPress: () => void;
}

export function MenuRow({ label, icon, badge, color, onPress }: Props) {
  return (
    <Touchable onPress={onPress} style={[styles.row, !color && styles.line]}>
      <Icon name={icon} color={color ?? themeColors.action} />
      <View style={[styles.texts, useHasLargeText() && styles.stacked]}>
        <Text variant="item" color={color} style={styles.label}>
          {label}
        </Text>
        {badge && (
          <View style={styles.badge}>
            <Text variant="tiny" color={themeColors.link}>
              {badge}
            </Text>
          </View>
        )}
      </View>
      <Icon name="right" size={20} color={color ?? themeColors.quiet} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.l,
    minHeight: size.row,
  },
  line: { borderBottomWidth: 1, borderBottomColor: themeColors.line },
  texts: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.l,
  },
  stacked: {
    flexDirection: 'column',
    alignItems: 'flex-start',
    gap: spacing.xs,
    paddingVertical: spacing.s,
  },
  label: { flexShrink: 1 },
  badge: {
    paddingHorizontal: spacing.s,
    paddingVertical: 2,
    borderRadius: cornerRadius.full,
    backgroundColor: themeColors.tinted,
  },
});

import { StyleSheet, View } from 'react-native';
import { t } from '@/localization/i18n';
import { Icon } from './icons/Icon';
import type { IconName } from './icons/icons';
import { Text } from './Text';
import { spacing, themeColors } from './theme';

interface Props {
  text: string;
  /**
   * The icon before the reason. The default is the "offline" icon if the connection is missing, and
   * the "info" icon for all other reasons.
   */
  icon?: IconName;
}

/** A line that explains why the button next to it is disabled. */
export const DisabledReason = ({
  text,
  icon = text === t('NO_INTERNET') ? 'offline' : 'info',
}: Props) => (
  <View role="status" style={styles.reason}>
    <Icon name={icon} size={18} color={themeColors.quiet} />
    <Text variant="caption" style={styles.text}>
      {text}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  reason: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: spacing.s },
  text: { flexShrink: 1 },
});

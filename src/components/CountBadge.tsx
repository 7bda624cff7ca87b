import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text } from './Text';
import { cornerRadius, themeColors } from './theme';

interface Props {
  count: number;
  /** Position of the badge on its icon. */
  style?: StyleProp<ViewStyle>;
}

/** A small count on the corner of an icon. Hidden while the count is 0. */
export const CountBadge = ({ count, style }: Props) =>
  count > 0 && (
    <View style={[styles.badge, style]}>
      <Text variant="tiny" fixed color={themeColors.onAction}>
        {count}
      </Text>
    </View>
  );

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    minWidth: 18,
    minHeight: 18,
    paddingHorizontal: 4,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: cornerRadius.full,
    backgroundColor: themeColors.badge,
  },
});

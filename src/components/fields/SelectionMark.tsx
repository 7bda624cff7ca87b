import { StyleSheet, View } from 'react-native';
import { Icon } from '../icons/Icon';
import { cornerRadius, themeColors } from '../theme';

interface Props {
  chosen: boolean;
  /**
   * Shows a tick in the circle instead of a dot, for lists in which several rows can be selected.
   */
  multiple?: boolean;
  size?: number;
}

/**
 * A circle that shows whether a row is selected. Screen readers skip the circle, because they
 * already read the state of the row.
 */
export function SelectionMark({ chosen, multiple = false, size = 22 }: Props) {
  const filled = chosen && multiple;
  return (
    <View
      aria-hidden
      style={[
        styles.ring,
        { width: size, height: size },
        chosen && styles.chosen,
        filled && styles.filled,
      ]}
    >
      {filled && <Icon name="check" size={size * 0.7} color={themeColors.onAction} />}
      {chosen && !multiple && <View style={[styles.dot, { width: size / 2, height: size / 2 }]} />}
    </View>
  );
}

const styles = StyleSheet.create({
  ring: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: themeColors.edge,
    borderRadius: cornerRadius.full,
    backgroundColor: themeColors.page,
  },
  chosen: { borderColor: themeColors.action },
  filled: { backgroundColor: themeColors.action },
  dot: { borderRadius: cornerRadius.full, backgroundColor: themeColors.action },
});

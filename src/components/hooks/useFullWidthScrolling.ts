import { useWindowDimensions } from 'react-native';
import { size, spacing } from '../theme';

/**
 * Returns styles for a scrollable area and its content. In a large window, the content stays in the
 * middle column of the screen, but the area is as wide as the window, so that the mouse wheel scrolls
 * it everywhere.
 */
export function useFullWidthScrolling() {
  const besideColumn = Math.max(0, (useWindowDimensions().width - size.column) / 2);
  return {
    area: { marginHorizontal: -besideColumn },
    content: { paddingHorizontal: spacing.edge + besideColumn },
  };
}

import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { SwipeableTabs } from '@/platform/tabSwipes';
import { capitalsToTitleCase } from './capitalization';
import { Text } from './Text';
import { Touchable } from './Touchable';
import { size, spacing, themeColors } from './theme';
import { useHasLargeText } from './userTextSize';

export interface TabsProps extends SwipeableTabs {
  tabs: readonly { key: string; name: string }[];
  style?: StyleProp<ViewStyle>;
}

/**
 * Tabs that switch between parts of a screen.
 * `<Tabs tabs={[{ key: 'income', name: t('INCOME') }, …]} index={index} onPress={setIndex} />`
 */
export function Tabs({ tabs, index, onPress, style }: TabsProps) {
  const largeText = useHasLargeText();
  const autoWidth = largeText || tabs.length > 2;
  const manyLines = largeText && tabs.length > 2;
  return (
    <View role="tablist" style={[styles.bar, largeText && styles.wrapped, style]}>
      {tabs.map(({ key, name }, tabIndex) => {
        const focused = tabIndex === index;
        return (
          <Touchable
            key={key}
            role="tab"
            aria-selected={focused}
            onPress={() => onPress(tabIndex)}
            style={[
              styles.tab,
              autoWidth && styles.autoWidth,
              autoWidth && !name.includes(' ') && styles.noShrink,
              manyLines && styles.noGrow,
              focused && styles.focused,
            ]}
          >
            <Text
              variant={focused ? 'item' : 'input'}
              color={focused ? themeColors.link : themeColors.quiet}
              numberOfLines={largeText ? undefined : 2}
              style={styles.name}
            >
              {capitalsToTitleCase(name)}
            </Text>
          </Touchable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: themeColors.line },
  // Not `flex: 1`, because phones would then ignore `flexBasis: 'auto'`.
  tab: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: size.touch + 4,
    paddingHorizontal: spacing.s,
    borderBottomWidth: 2,
    borderBottomColor: 'transparent',
  },
  name: { textAlign: 'center' },
  focused: { borderBottomColor: themeColors.action },
  // Tabs with large text wrap to another line.
  wrapped: { flexWrap: 'wrap' },
  // If there are more than two tabs, each tab is as wide as its name.
  autoWidth: { flexBasis: 'auto' },
  // A name that is a single word can't wrap. If space is short, a tab with such a name keeps its
  // width, and only tabs whose names have several words shrink.
  noShrink: { flexShrink: 0 },
  // Otherwise, a tab that is alone on its line would be as wide as two tabs on the next line.
  noGrow: { flexGrow: 0 },
});

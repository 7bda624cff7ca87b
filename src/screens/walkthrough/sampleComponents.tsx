/*
 * Supplies the pieces the sample screens share: a wrapper that reports its own view through a
 * context, a handler without effect, and a tab bar drawn from a fixed list. A provider of the
 * context receives the view of the wrapped part, because the context function is used directly as
 * a ref. Without a provider, the default function drops the view and the part still renders.
 */
import { type ComponentRef, createContext, type ReactNode, useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import type { IconName } from '@/components/icons/icons';
import { Text } from '@/components/Text';
import { cornerRadius, size, spacing, themeColors } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';

export type ViewHandle = ComponentRef<typeof View>;

/** Function that receives the view of the button or field that the guided tour highlights. */
export const HighlightedPartCallbackContext = createContext<(part: ViewHandle | null) => void>(
  () => {},
);
/**
 * React calls the function with the view on mount and with null on unmount, so a receiver must
 * accept null. Setting collapsable to false keeps Android from flattening this plain View away,
 * which would leave no native view to measure.
 */
export const HighlightedControl = ({ children }: { children: ReactNode }) => (
  <View ref={useContext(HighlightedPartCallbackContext)} collapsable={false}>
    {children}
  </View>
);

/** Does nothing. The buttons and fields in the guided tour need a handler, but must not react. */
export const doNothing = () => {};

const tabs: [TranslationKey, IconName][] = [
  ['DASHBOARD', 'dashboard'],
  ['CATTLE', 'cow'],
  ['ACTIVITIES', 'add'],
  ['HISTORY', 'history'],
  ['NOTIFICATION', 'bell'],
];

export function SampleTabBar({
  focused,
  highlighted,
}: {
  focused: TranslationKey;
  highlighted?: boolean;
}) {
  const t = useTranslate();
  return (
    <View style={styles.tabs}>
      {tabs.map(([name, icon]) => {
        const color = name === focused ? themeColors.link : themeColors.quiet;
        const tab = (
          <View style={styles.tab}>
            <Icon name={icon} color={color} />
            <Text variant="tiny" color={color} numberOfLines={1} fixed>
              {t(name)}
            </Text>
          </View>
        );
        // Only the focused tab can be wrapped, so highlighted has no effect when focused matches
        // no entry in tabs.
        return (
          <View key={name} style={styles.cell}>
            {highlighted && name === focused ? <HighlightedControl>{tab}</HighlightedControl> : tab}
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  tabs: { flexDirection: 'row' },
  cell: { flex: 1 },
  tab: {
    alignItems: 'center',
    gap: spacing.xs,
    minHeight: size.touch,
    paddingVertical: spacing.xs,
    borderRadius: cornerRadius.field,
    backgroundColor: themeColors.page,
  },
});

import type { BottomTabBarProps } from '@react-navigation/bottom-tabs';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { CountBadge } from '@/components/CountBadge';
import { Icon } from '@/components/icons/Icon';
import { DiscardChangesSheet } from '@/components/sheets/DiscardChangesSheet';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { size, spacing, themeColors } from '@/components/theme';
import {
  clearAnimalSelection,
  isSelectingAnimals,
  resetHerdSelectionAndFilters,
} from '@/core/animals/animalSelection';
import { useTranslate } from '@/localization/i18n';
import { openScreenByName } from '@/screens/navigation';
import { routes } from '@/screens/routes';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { homeTabs } from './tabsMenuAndOtherScreens';

const open = (name: string) => openScreenByName(name, { bottomNavigation: true });

/**
 * The row of tabs at the bottom of the screen. If the user has selected animals in a list, the app
 * asks for confirmation before it switches to another tab.
 */
export function TabBar({ state }: BottomTabBarProps) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const isSelecting = useAppSelector(isSelectingAnimals);
  const unread = useAppSelector(({ notification }) => notification.totalUnreadCount);
  const [isConfirmOpen, setIsConfirmOpen] = useState(false);
  const [nextTab, setNextTab] = useState('');
  const currentTab = state.routes[state.index]?.name;

  const press = (name: string) => {
    if (name === currentTab) return;
    if (isSelecting) {
      setNextTab(name);
      setIsConfirmOpen(true);
      return;
    }
    dispatch(name === routes.Cattle ? resetHerdSelectionAndFilters() : clearAnimalSelection());
    open(name);
  };

  const leave = () => {
    dispatch(resetHerdSelectionAndFilters());
    open(nextTab);
  };

  return (
    <SafeAreaView role="navigation" edges={['bottom', 'left', 'right']} style={styles.bar}>
      <View role="tablist" style={styles.tabs}>
        {homeTabs.map(({ route, title, icon }) => {
          const name = routes[route];
          const focused = name === currentTab;
          const color = focused ? themeColors.link : themeColors.quiet;
          const count = route === 'Notification' ? unread : 0;
          return (
            <Touchable
              key={route}
              role="tab"
              aria-selected={focused}
              onPress={() => press(name)}
              style={styles.tab}
            >
              <Icon name={icon} color={color} />
              <Text variant="tiny" color={color} numberOfLines={1} fixed style={styles.label}>
                {t(title)}
              </Text>
              <CountBadge count={count} style={styles.badge} />
            </Touchable>
          );
        })}
      </View>
      <DiscardChangesSheet
        open={isConfirmOpen}
        onClose={() => setIsConfirmOpen(false)}
        onLeave={leave}
      />
    </SafeAreaView>
  );
}

const styles = StyleSheet.create({
  bar: { backgroundColor: themeColors.page, borderTopWidth: 1, borderTopColor: themeColors.line },
  tabs: { flexDirection: 'row', width: '100%', maxWidth: size.page, alignSelf: 'center' },
  tab: {
    flex: 1,
    alignItems: 'center',
    gap: spacing.xs,
    paddingTop: spacing.m,
    paddingBottom: spacing.s,
  },
  // The labels of the five tabs do not grow with the text size that the user has set, because they
  // would not fit next to each other on a phone.
  label: { maxWidth: '100%' },
  badge: { top: spacing.xs, left: '50%', marginLeft: spacing.xs },
});

import type { DrawerContentComponentProps } from '@react-navigation/drawer';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from 'react-redux';
import { titleCase } from '@/components/capitalization';
import { Header } from '@/components/Header';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { Toast } from '@/components/Toast';
import { spacing, themeColors } from '@/components/theme';
import { getTranslatedRoleName } from '@/constants/userRolesAndPermissions';
import { resetHerdSelectionAndFilters } from '@/core/animals/animalSelection';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import { device } from '@/platform/device';
import { openScreenByName } from '@/screens/navigation';
import { type State, useAppDispatch, useAppSelector } from '@/store/store';
import { MenuRow } from './MenuRow';
import { SignOutSheet } from './SignOutSheet';
import { canOpenScreen } from './screenPermissions';
import { accountMenu, type MenuEntry, managementMenu } from './tabsMenuAndOtherScreens';

/**
 * The content of the app's menu: the signed-in user and their ranch, links to all areas of the app,
 * and the sign-out button.
 */
export function DrawerContent({ navigation }: DrawerContentComponentProps) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const { getState } = useStore<State>();
  const user = useAppSelector((state) => state.user);
  const { userInfo, ranch } = user;
  const [isSignOutOpen, setIsSignOutOpen] = useState(false);
  const [isRejected, setIsRejected] = useState(false);
  const syncing = useAppSelector(({ sync }) => sync.loading);

  const open = ({ route, params }: MenuEntry) => {
    if (route === 'Cattle') dispatch(resetHerdSelectionAndFilters());
    openScreenByName(route, params);
  };

  const rejectWhileSyncing = () => {
    const { loading } = getState().sync;
    setIsRejected(loading);
    return loading;
  };

  const section = (title: TranslationKey, entries: MenuEntry[]) => (
    <View>
      <Text variant="caption" role="heading" style={styles.section}>
        {t(title)}
      </Text>
      {entries
        .filter(({ route }) => canOpenScreen(user, route))
        .map((entry) => (
          <MenuRow
            key={entry.title}
            label={t(entry.title)}
            icon={entry.icon}
            badge={entry.isNew ? t('NEW') : undefined}
            onPress={() => open(entry)}
          />
        ))}
    </View>
  );

  return (
    <Screen
      header={<Header onBack={() => navigation.closeDrawer()} bottomLine={false} />}
      toast={
        isRejected &&
        syncing && (
          <Toast
            kind="error"
            text={t('CANNOT_LOGOUT_WHILE_SYNCING')}
            onClose={() => setIsRejected(false)}
          />
        )
      }
      scrollsToTop={false}
      style={styles.content}
    >
      <View style={styles.person}>
        <Text variant="display">{titleCase(userInfo?.fullName?.trim() ?? '')}</Text>
        <Text color={themeColors.quiet}>{getTranslatedRoleName(userInfo ?? {}, t)}</Text>
        <Text
          color={themeColors.quiet}
        >{`${t('RANCH')}${t('COLON')} ${titleCase(ranch?.name?.trim() ?? '')}`}</Text>
      </View>
      {section('MANAGEMENTS', managementMenu)}
      <View>
        {section('ACCOUNT_SETTING', accountMenu)}
        <MenuRow
          label={t('SIGN_OUT')}
          icon="signOut"
          color={themeColors.errorText}
          onPress={() => !rejectWhileSyncing() && setIsSignOutOpen(true)}
        />
      </View>
      <Text variant="caption" style={styles.version}>
        {`${t('VERSION')} ${device.appVersion}`}
      </Text>
      <SignOutSheet
        open={isSignOutOpen}
        onClose={() => setIsSignOutOpen(false)}
        rejectWhileSyncing={rejectWhileSyncing}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  content: { paddingTop: 0 },
  person: { gap: spacing.xs },
  section: { paddingBottom: spacing.xs },
  version: { textAlign: 'center' },
});

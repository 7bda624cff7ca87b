import { StyleSheet } from 'react-native';
import { Button } from '@/components/Button';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { Screen } from '@/components/Screen';
import { size, spacing } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { sync } from '@/sync/sync';
import { openMenu } from '../navigation';
import { Dashboard } from './Dashboard';
import { SetupProgress } from './SetupProgress';
import { useAutomaticDashboardRefresh } from './useAutomaticDashboardRefresh';
import { useAutomaticSync } from './useAutomaticSync';

/** The home screen: the dashboard, or the setup steps for a new ranch without animals. */
export function DashboardScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const syncing = useAppSelector((state) => state.sync.loading);
  const isNewRanch = useAppSelector(
    ({ user, animal }) =>
      user.firstLoginRequest && user.userInfo?.animalCount === 0 && animal.animalChart.length === 0,
  );
  const { attempt, toast } = useActionRunner();
  useAutomaticSync();
  useAutomaticDashboardRefresh();

  return (
    <Screen
      tinted="whole"
      wide
      header={
        <Header
          onMenu={openMenu}
          right={
            <Button
              icon="sync"
              label={t('SYNC_NOW')}
              look={syncing ? 'secondary' : 'primary'}
              disabled={syncing}
              onPress={() => void sync(dispatch, true)}
              style={styles.sync}
            />
          }
        />
      }
      toast={toast}
      style={styles.page}
    >
      {isNewRanch ? <SetupProgress /> : <Dashboard attempt={attempt} />}
    </Screen>
  );
}

const styles = StyleSheet.create({
  // The button ends where the cards below it end.
  sync: { minHeight: size.touch, marginRight: spacing.edge - spacing.s },
  page: { paddingTop: spacing.xs, gap: spacing.l },
});

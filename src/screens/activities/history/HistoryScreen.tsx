import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { Header } from '@/components/Header';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { useReportTimeOnScreen } from '@/components/hooks/useReportTimeOnScreen';
import { Screen } from '@/components/Screen';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import {
  getActivityHistoryPage,
  getMonthsWithActivities,
} from '@/core/activities/readActivityHistory';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { openMenu, useParams } from '../../navigation';
import { ActivitiesByMonth } from './ActivitiesByMonth';

/**
 * Lists all activities of the ranch by month. An activity that was recorded for several animals at
 * once is one entry.
 */
export function HistoryScreen() {
  const t = useTranslate();
  const navigation = useNavigation();
  const { bottomNavigation } = useParams('Timeline');
  const dataVersion = useLocalDataVersion();
  const {
    data: months,
    loading,
    error,
    retry,
  } = useLocalData(getMonthsWithActivities, undefined, dataVersion);
  useReportTimeOnScreen(OFFBOARDING_EVENT_INFO.history_time);

  useEffect(() => {
    getOffBoarding(OFFBOARDING_EVENT_INFO.history_click);
  }, []);

  const header = bottomNavigation ? { onMenu: openMenu } : { onBack: navigation.goBack };
  return (
    <Screen tinted scroll={false} header={<Header title={t('HISTORY')} {...header} />}>
      <ActivitiesByMonth
        months={months}
        loadEntries={async (month, page) =>
          (await getActivityHistoryPage(month, page)).map((entry) => ({ ...entry, detail: entry }))
        }
        dataVersion={dataVersion}
        loading={loading}
        error={error}
        onRetry={retry}
        empty={{ message: t('EMPTY_TIMELINE') }}
      />
    </Screen>
  );
}

import { useEffect } from 'react';
import { FloatingButton } from '@/components/FloatingButton';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { statusIds } from '@/constants/animals';
import {
  extractMonthsFromActivities,
  getActivitiesOfAnimal,
} from '@/core/activities/readActivityHistory';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import type { Activity, Animal } from '@/store/recordTypes';
import { ActivitiesByMonth } from '../activities/history/ActivitiesByMonth';
import { openRoute } from '../navigation';

const amountOf = (row: Activity) =>
  Number(('weight' in row && row.weight) || ('salePrice' in row && row.salePrice));

/** Lists the activities of an animal by month. */
export function Timeline({ animal }: { animal: Animal }) {
  const t = useTranslate();
  const { data, loading, error, retry } = useLocalData(
    () => getActivitiesOfAnimal(animal),
    animal.id,
    useLocalDataVersion(),
  );
  const activities = data ?? [];

  useEffect(() => {
    getOffBoarding(OFFBOARDING_EVENT_INFO.timeline_view);
  }, []);

  return (
    <ActivitiesByMonth
      singleAnimal
      months={extractMonthsFromActivities(activities)}
      loadEntries={async ({ start, end }, page) =>
        page > 1
          ? []
          : activities
              .filter(({ movementDate }) => {
                const date = Number(movementDate);
                return date >= start && date < end;
              })
              .map((row) => ({
                id: row.id,
                first: row,
                counts: 1,
                total: amountOf(row),
                activityDate: row.movementDate,
                detail: row,
              }))
      }
      dataVersion={data}
      loading={loading}
      error={error}
      onRetry={retry}
      empty={{ message: t('EMPTY_TIMELINE'), description: t('EMPTY_TIMELINE_DESCRIPTION') }}
      floating={
        !animal.isDeleted && (
          <FloatingButton
            icon="plus"
            label={t('ADD_ACTIVITY')}
            disabledReason={animal.animalStatusId === statusIds.Sold && animal.animalStatus}
            onPress={() =>
              openRoute('ChooseActivity', {
                animalIds: [animal.sv_id],
                selectedAnimals: [animal],
                animalSelected: true,
              })
            }
          />
        )
      }
    />
  );
}

import { View } from 'react-native';
import { AlertCards } from '@/components/animals/AlertCards';
import { CalvingCards } from '@/components/animals/CalvingCards';
import { Button } from '@/components/Button';
import type { Attempt } from '@/components/hooks/useAttempt';
import { DelayedSpinner } from '@/components/lists/DelayedSpinner';
import { EmptyCard, type WidgetProps } from '@/components/records/Widget';
import { Text } from '@/components/Text';
import { TaskCards } from '@/components/tasks/TaskCards';
import { titleCase } from '@/components/titleCase';
import { ACTIVITY_ID } from '@/constants/activities';
import { animalTypeIds, breedStatusIds } from '@/constants/serverIds';
import { getActivityAlert } from '@/core/animals/actions';
import { refreshDashboard } from '@/core/dashboard/refresh';
import { ignoreAlert } from '@/core/tasks/finish';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes } from '@/store/hooks';
import type { AnimalAlert, DashboardPart } from '@/store/rows';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { openRoute } from '../navigation';
import { openAnimalSelection } from '../openAnimalSelection';
import { useStartActivity } from '../useStartActivity';
import { ActivityTracker } from './ActivityTracker';
import { DryCows } from './DryCows';
import { HerdBreakdown } from './HerdBreakdown';
import { LatestActivities } from './LatestActivities';
import { MilkingTimes } from './MilkingTimes';
import { MilkProduction } from './MilkProduction';
import { SyncStatus } from './SyncStatus';
import { UnsentRecords } from './UnsentRecords';

/** What a ranch needs today, how its herd stands, and whether everything is safe at the back end. */
export function Dashboard({ attempt }: { attempt: Attempt }) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const types = useActivityTypes();
  const ranch = useAppSelector(({ user }) => user.ranch?.name?.trim());
  const { activityAlerts, calvingCows, animalChart } = useAppSelector(({ animal }) => animal);
  const tasks = useAppSelector(({ calendar }) => calendar.dashboardTaskWidget);
  const { readOf, failed } = useAppSelector(({ dashboard }) => dashboard);
  const arriving = useAppSelector(({ sync }) => sync.loading && sync.lastSyncTime === '');
  const { startFromAlert: startDue, sheets } = useStartActivity(t('BACK_TO_DASHBOARD'));

  const part = (name: DashboardPart): WidgetProps => ({
    loading: arriving,
    failed: failed.includes(name),
    onRetry: () => dispatch(refreshDashboard()),
  });
  const typeOf = (id: number) => types.find(({ sv_id }) => sv_id === id);

  const ignore = ({ sv_id, taskTypeDesc }: AnimalAlert) =>
    attempt('dashboard: ignore an alert', async () => {
      await ignoreAlert({ animalId: sv_id, activityId: taskTypeDesc });
      await dispatch(getActivityAlert());
    });

  // A herd that could not be read is taken for one like others.
  const unread = failed.includes('herd') && animalChart.length === 0;
  const hasAnimals = unread || animalChart.length > 0;
  const hasCows =
    unread || animalChart.some(({ animalTypeId }) => animalTypeId === animalTypeIds.Cow);
  const nextStep = hasCows ? (
    <EmptyCard
      illustration="calendar"
      text={t('MARK_AS_PREGNANT_DESCRIPTION')}
      action={
        <Button
          look="secondary"
          icon="pregnancyCheck"
          label={t('MARK_AS_PREGNANT')}
          onPress={() =>
            dispatch(
              openAnimalSelection({
                activity: typeOf(ACTIVITY_ID.pregnancyCheck),
                filters: {
                  TYPE: [animalTypeIds.Cow],
                  SEX: null,
                  BREEDING_STATUS: [breedStatusIds.Exposed],
                },
              }),
            )
          }
        />
      }
    />
  ) : (
    <EmptyCard
      illustration="animals"
      text={t('NO_COWS_ADDED')}
      action={
        <Button
          look="secondary"
          icon="plus"
          label={t('ADD_COW')}
          onPress={() => openRoute('AddAnimal', { isCalvingAlert: true })}
        />
      }
    />
  );

  return (
    <>
      <View>
        <Text variant="display" role="heading" aria-level={1}>
          {titleCase(ranch || t('FRESH_GROUP'))}
        </Text>
        <SyncStatus />
        <UnsentRecords />
      </View>
      {readOf === '' || (arriving && !hasAnimals) ? (
        <DelayedSpinner />
      ) : (
        <>
          <LatestActivities {...part('latest')} />
          {hasAnimals && (
            <AlertCards
              {...part('alerts')}
              title={t('ACTIVITY_ALERTS')}
              alerts={activityAlerts}
              onPerform={startDue}
              onIgnore={ignore}
            />
          )}
          {(hasAnimals || tasks.length > 0) && (
            <TaskCards
              {...part('tasks')}
              title={t('SCHEDULE')}
              tasks={tasks}
              onOpen={(event) => openRoute('CalendarEvent', { event })}
            />
          )}
          {hasAnimals && <ActivityTracker {...part('tracker')} />}
          <CalvingCards
            {...part('calving')}
            title={t('COWS_READY_FOR_CALVING')}
            cows={calvingCows}
            onPress={(cow) => {
              const calving = typeOf(ACTIVITY_ID.calving);
              if (calving) void startDue(cow, calving);
            }}
            empty={nextStep}
          />
          {hasAnimals && (
            <>
              <MilkProduction {...part('milk')} />
              <DryCows {...part('dryCows')} />
              <MilkingTimes {...part('milking')} />
              <HerdBreakdown {...part('herd')} />
            </>
          )}
        </>
      )}
      {sheets}
    </>
  );
}

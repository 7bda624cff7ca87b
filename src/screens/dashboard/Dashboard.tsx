import { View } from 'react-native';
import { ActivityAlertCards } from '@/components/animals/ActivityAlertCards';
import { UpcomingCalvingCards } from '@/components/animals/UpcomingCalvingCards';
import { Button } from '@/components/Button';
import { titleCase } from '@/components/capitalization';
import type { RunAction } from '@/components/hooks/useActionRunner';
import { DelayedSpinner } from '@/components/lists/DelayedSpinner';
import { type DashboardSectionProps, EmptyCard } from '@/components/records/DashboardSection';
import { Text } from '@/components/Text';
import { TaskCards } from '@/components/tasks/TaskCards';
import { ACTIVITY_TYPE_ID } from '@/constants/activityKinds';
import { animalTypeIds, breedStatusIds, statusIds } from '@/constants/animals';
import {
  getActivityAlert,
  reloadDashboardFromDatabase,
} from '@/core/dashboard/reloadDashboardFromDatabase';
import { ignoreActivityAlert } from '@/core/tasks/completeOrIgnoreTasksOfAnimals';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes, useIsFirstSync } from '@/store/ranchDataHooks';
import type { AnimalAlert, DashboardPart } from '@/store/recordTypes';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { openRoute } from '../navigation';
import { openHerdListForSelection } from '../openHerdListForSelection';
import { useStartActivity } from '../useStartActivity';
import { CowsToMilkNext } from './CowsToMilkNext';
import { DryCows } from './DryCows';
import { ActivityTracker } from './DueActivityCounts';
import { HerdBreakdown } from './HerdBreakdown';
import { LatestActivities } from './LatestActivities';
import { MilkProduction } from './MilkProduction';
import { SyncStatus } from './SyncStatus';
import { UnsentRecords } from './UnsentRecords';

/**
 * The dashboard of a ranch with animals: sync status, due activities and tasks, and numbers about
 * the herd.
 */
export function Dashboard({ attempt }: { attempt: RunAction }) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const types = useActivityTypes();
  const ranch = useAppSelector(({ user }) => user.ranch?.name?.trim());
  const { activityAlerts, calvingCows, animalChart } = useAppSelector(({ animal }) => animal);
  const tasks = useAppSelector(({ calendar }) => calendar.dashboardTaskWidget);
  const { readOf, failed } = useAppSelector(({ dashboard }) => dashboard);
  const isFirstSync = useIsFirstSync();
  const { startFromAlert, sheets } = useStartActivity(t('BACK_TO_DASHBOARD'));

  const widgetProps = (name: DashboardPart): DashboardSectionProps => ({
    loading: isFirstSync,
    failed: failed.includes(name),
    onRetry: () => dispatch(reloadDashboardFromDatabase()),
  });
  const findActivityType = (id: number) => types.find(({ sv_id }) => sv_id === id);

  const ignore = ({ sv_id, taskTypeDesc }: AnimalAlert) =>
    attempt('dashboard: ignore an alert', async () => {
      await ignoreActivityAlert({ animalId: sv_id, activityId: taskTypeDesc });
      await dispatch(getActivityAlert());
    });

  // If the animals can't be read from the database, the app doesn't know whether the ranch has
  // cows. The dashboard then also shows the parts for ranches with cows.
  const isHerdUnknown = failed.includes('herd') && animalChart.length === 0;
  const hasAnimals = isHerdUnknown || animalChart.length > 0;
  const hasCows =
    isHerdUnknown || animalChart.some(({ animalTypeId }) => animalTypeId === animalTypeIds.Cow);
  const hasPregnantCows = animalChart.some(
    ({ animalTypeId, animalStatusId, breedStatusId }) =>
      animalTypeId === animalTypeIds.Cow &&
      animalStatusId === statusIds.Active &&
      breedStatusId === breedStatusIds.Pregnant,
  );
  const noCalvingCard = hasCows ? (
    <EmptyCard
      illustration="calendar"
      text={t(hasPregnantCows ? 'NO_CALVING_ACTIVITY_ALERTS' : 'MARK_AS_PREGNANT_DESCRIPTION')}
      action={
        <Button
          look="secondary"
          icon="pregnancyCheck"
          label={t('MARK_AS_PREGNANT')}
          onPress={() =>
            dispatch(
              openHerdListForSelection({
                activity: findActivityType(ACTIVITY_TYPE_ID.pregnancyCheck),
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
      {readOf === '' || (isFirstSync && !hasAnimals) ? (
        <DelayedSpinner />
      ) : (
        <>
          <LatestActivities {...widgetProps('latest')} />
          {hasAnimals && (
            <ActivityAlertCards
              {...widgetProps('alerts')}
              title={t('ACTIVITY_ALERTS')}
              alerts={activityAlerts}
              onPerform={startFromAlert}
              onIgnore={ignore}
            />
          )}
          {(hasAnimals || tasks.length > 0) && (
            <TaskCards
              {...widgetProps('tasks')}
              title={t('SCHEDULE')}
              tasks={tasks}
              onOpen={(event) => openRoute('CalendarEvent', { event })}
            />
          )}
          {hasAnimals && <ActivityTracker {...widgetProps('tracker')} />}
          <UpcomingCalvingCards
            {...widgetProps('calving')}
            title={t('COWS_READY_FOR_CALVING')}
            cows={calvingCows}
            onPress={(cow) => {
              const calving = findActivityType(ACTIVITY_TYPE_ID.calving);
              if (calving) void startFromAlert(cow, calving);
            }}
            empty={noCalvingCard}
          />
          {hasAnimals && (
            <>
              <MilkProduction {...widgetProps('milk')} />
              <DryCows {...widgetProps('dryCows')} />
              <CowsToMilkNext {...widgetProps('milking')} />
              <HerdBreakdown {...widgetProps('herd')} />
            </>
          )}
        </>
      )}
      {sheets}
    </>
  );
}

import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { ActivityAlertCards } from '@/components/animals/ActivityAlertCards';
import { UpcomingCalvingCards } from '@/components/animals/UpcomingCalvingCards';
import { Button } from '@/components/Button';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { Card } from '@/components/records/Card';
import { EmptyCard } from '@/components/records/DashboardSection';
import { BottomSheet } from '@/components/sheets/BottomSheet';
import { runAfterSheetClosed } from '@/components/sheets/sheetQueue';
import { Tabs } from '@/components/Tabs';
import { Text } from '@/components/Text';
import { TaskCards } from '@/components/tasks/TaskCards';
import { spacing } from '@/components/theme';
import { ACTIVITY_TYPE_ID } from '@/constants/activityKinds';
import {
  getActivityAlertsOfAnimal,
  getPlannedCalvingOfAnimal,
} from '@/core/animals/animalsWithDueActivities';
import { isFemale } from '@/core/animals/animalTraits';
import { ignoreActivityAlert } from '@/core/tasks/completeOrIgnoreTasksOfAnimals';
import { getOpenTasksOfAnimal } from '@/core/tasks/storedTasks';
import { useTranslate } from '@/localization/i18n';
import { TabSwipeView } from '@/platform/tabSwipes';
import { useActivityTypes } from '@/store/ranchDataHooks';
import type { Animal, AnimalAlert } from '@/store/recordTypes';
import { openRoute } from '../navigation';
import { useStartActivity } from '../useStartActivity';

/**
 * Shows the number of an animal's alerts, and a sheet with its alerts, tasks and expected calving.
 */
export function AnimalAlerts({ animal }: { animal: Animal }) {
  const t = useTranslate();
  const types = useActivityTypes();
  const { attempt, toast } = useActionRunner();
  const { startFromAlert, sheets } = useStartActivity(t('BACK_TO_CATTLE'));
  const [open, setOpen] = useState(false);
  const [tab, setTab] = useState(0);

  const id = animal.sv_id;
  const dataVersion = useLocalDataVersion();
  const { data: tasks = [] } = useLocalData(() => getOpenTasksOfAnimal(id), id, dataVersion);
  const { data: calvings = [] } = useLocalData(
    () => getPlannedCalvingOfAnimal(id),
    id,
    dataVersion,
  );
  const { data: alerts = [], retry } = useLocalData(
    () => getActivityAlertsOfAnimal(id),
    id,
    dataVersion,
  );

  const closeSheetThen = (go: () => unknown) => {
    runAfterSheetClosed(go);
    setOpen(false);
  };
  const ignore = ({ taskTypeDesc }: AnimalAlert) =>
    attempt('animal: ignore an alert', async () => {
      await ignoreActivityAlert({ animalId: id, activityId: taskTypeDesc });
      retry();
    });
  const calving = types.find(({ sv_id }) => sv_id === ACTIVITY_TYPE_ID.calving);

  const tabs = [
    {
      key: 'alerts',
      name: t('RECOMMENDED_ALERT'),
      cards: (
        <ActivityAlertCards
          alerts={alerts}
          onPerform={(alert, activity) => closeSheetThen(() => startFromAlert(alert, activity))}
          onIgnore={ignore}
        />
      ),
    },
    {
      key: 'tasks',
      name: t('SCHEDULE_ALERT'),
      cards: (
        <TaskCards
          tasks={tasks}
          onOpen={(event) => closeSheetThen(() => openRoute('CalendarEvent', { event }))}
        />
      ),
    },
    ...(isFemale(animal)
      ? [
          {
            key: 'calving',
            name: t('CALVING_ALERT'),
            cards: (
              <UpcomingCalvingCards
                cows={calvings}
                onPress={(cow) => calving && closeSheetThen(() => startFromAlert(cow, calving))}
                empty={<EmptyCard illustration="calendar" text={t('NO_CALVING_ACTIVITY_ALERTS')} />}
              />
            ),
          },
        ]
      : []),
  ];

  return (
    <Card style={styles.strip}>
      <Text variant="title">{alerts.length}</Text>
      <Text style={styles.text}>{t('ACTIVITIES_TO_BE_PERFORMED')}</Text>
      <Button
        look="quiet"
        label={t('VIEW')}
        onPress={() => {
          setTab(0);
          setOpen(true);
        }}
      />
      <BottomSheet open={open} onClose={() => setOpen(false)} title={t('ACTIVITIES')}>
        <TabSwipeView tabs={{ tabs, index: tab, onPress: setTab }} style={styles.content}>
          <Tabs tabs={tabs} index={tab} onPress={setTab} style={styles.tabs} />
          {tabs[tab]?.cards}
          {toast}
        </TabSwipeView>
      </BottomSheet>
      {sheets}
    </Card>
  );
}

const styles = StyleSheet.create({
  strip: { flexDirection: 'row', alignItems: 'center', paddingVertical: spacing.xs },
  text: { flex: 1 },
  // Keeps the tabs in their place when the user switches between tabs with different cards.
  content: { minHeight: 340 },
  tabs: { marginBottom: spacing.l },
});

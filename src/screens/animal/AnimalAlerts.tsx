import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { AlertCards } from '@/components/animals/AlertCards';
import { CalvingCards } from '@/components/animals/CalvingCards';
import { Button } from '@/components/Button';
import { useAttempt } from '@/components/hooks/useAttempt';
import { useDataVersion } from '@/components/hooks/useDataVersion';
import { useRead } from '@/components/hooks/useRead';
import { Card } from '@/components/records/Card';
import { EmptyCard } from '@/components/records/Widget';
import { BottomSheet } from '@/components/sheets/BottomSheet';
import { afterSheetClosed } from '@/components/sheets/sheetQueue';
import { Tabs } from '@/components/Tabs';
import { Text } from '@/components/Text';
import { TaskCards } from '@/components/tasks/TaskCards';
import { space } from '@/components/theme';
import { ACTIVITY_ID } from '@/constants/activities';
import { isFemale, isSameAnimal } from '@/core/animals/animalTraits';
import { getActivityAlertsOf } from '@/core/animals/dashboardQueries';
import { ignoreAlert } from '@/core/tasks/completeAlerts';
import { getOpenTasksOfAnimal } from '@/core/tasks/storedTasks';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes } from '@/store/hooks';
import type { Animal, AnimalAlert } from '@/store/rows';
import { useAppSelector } from '@/store/store';
import { openRoute } from '../navigation';
import { useStartActivity } from '../useStartActivity';

/**
 * Shows the number of an animal's alerts, and a sheet with its alerts, tasks and expected calving.
 */
export function AnimalAlerts({ animal }: { animal: Animal }) {
  const t = useTranslate();
  const types = useActivityTypes();
  const { attempt, toast } = useAttempt();
  const { startFromAlert, sheets } = useStartActivity(t('BACK_TO_CATTLE'));
  const calvingCows = useAppSelector(({ animal }) => animal.calvingCows);
  const [open, setOpen] = useState(false);
  const [tab, setTab] = useState(0);

  const id = animal.sv_id;
  const dataVersion = useDataVersion();
  const { data: tasks = [] } = useRead(() => getOpenTasksOfAnimal(id), id, dataVersion);
  const { data: alerts = [], retry } = useRead(() => getActivityAlertsOf(id), id, dataVersion);

  const closeSheetThen = (go: () => unknown) => {
    afterSheetClosed(go);
    setOpen(false);
  };
  const ignore = ({ taskTypeDesc }: AnimalAlert) =>
    attempt('animal: ignore an alert', async () => {
      await ignoreAlert({ animalId: id, activityId: taskTypeDesc });
      retry();
    });
  const calving = types.find(({ sv_id }) => sv_id === ACTIVITY_ID.calving);

  const tabs = [
    {
      key: 'alerts',
      name: t('RECOMMENDED_ALERT'),
      cards: (
        <AlertCards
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
              <CalvingCards
                cows={calvingCows.filter((cow) => isSameAnimal(cow, animal))}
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
      <BottomSheet open={open} onClose={() => setOpen(false)} title={t('ACTIVITIES')} height={480}>
        <Tabs tabs={tabs} index={tab} onPress={setTab} style={styles.tabs} />
        {tabs[tab]?.cards}
        {toast}
      </BottomSheet>
      {sheets}
    </Card>
  );
}

const styles = StyleSheet.create({
  strip: { flexDirection: 'row', alignItems: 'center', paddingVertical: space.xs },
  text: { flex: 1 },
  tabs: { marginBottom: space.l },
});

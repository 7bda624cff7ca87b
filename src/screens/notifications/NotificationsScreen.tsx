import { useIsFocused } from '@react-navigation/native';
import { isSameDay } from 'date-fns/isSameDay';
import { useEffect, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { useCurrentTime } from '@/components/hooks/useCurrentTime';
import { useLocalDataVersion } from '@/components/hooks/useLocalData';
import { RecordList } from '@/components/lists/RecordList';
import { usePagedList } from '@/components/lists/usePagedList';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import { ACTIVITY_TYPE_ID } from '@/constants/activityKinds';
import { DEFAULT_TASK_TYPE_ID, morphStatus } from '@/constants/tasks';
import { filterAnimalsWithOpenTask } from '@/core/animals/animalsWithDueActivities';
import { hasLeftHerd } from '@/core/animals/animalTraits';
import { AnimalManager } from '@/core/animals/tableManager';
import {
  getNotificationsPage,
  markNotificationRead,
  readNotificationCount,
} from '@/core/notifications/listAndMarkNotifications';
import { getTaskByServerId } from '@/core/tasks/storedTasks';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes } from '@/store/ranchDataHooks';
import type { Notification } from '@/store/recordTypes';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { openMenu, openRoute } from '../navigation';
import { openHerdListForSelection } from '../openHerdListForSelection';
import { openPastureListForSelection } from '../openPastureListForSelection';
import { useStartActivity } from '../useStartActivity';
import { NotificationRow } from './NotificationRow';

const closedStatuses: (number | null)[] = [morphStatus.COMPLETED, morphStatus.OUTDATED];

type Item = Notification | { id: 'TODAY' | 'EARLIER' };

/** Divides the notifications into two lists with headings: those from today and earlier ones. */
function groupByAge(all: readonly Notification[], now: number): Item[] {
  const isNew = ({ created_at }: Notification) => isSameDay(created_at, now);
  const parts = [
    ['TODAY', all.filter(isNew)],
    ['EARLIER', all.filter((item) => !isNew(item))],
  ] as const;
  return parts.flatMap(([id, rows]) => (rows.length > 0 ? [{ id }, ...rows] : []));
}

/** Lists the notifications. Tapping one opens its task or starts the activity that it asks for. */
export function NotificationsScreen() {
  const t = useTranslate();
  const now = useCurrentTime();
  const dispatch = useAppDispatch();
  const types = useActivityTypes();
  const list = usePagedList(getNotificationsPage, undefined, useLocalDataVersion());
  const { attempt, say, toast } = useActionRunner();
  const { start, sheets } = useStartActivity(t('BACK_TO_NOTIFICATION'));

  const focused = useIsFocused();
  const hasUnread = useAppSelector(({ notification }) => notification.totalUnreadCount > 0);
  const opened = useRef(false);
  useEffect(() => {
    // Resets the number of unread notifications to 0 when this screen opens, and when new
    // notifications arrive while it is open.
    if (!focused || (opened.current && !hasUnread)) return;
    opened.current = true;
    void dispatch(readNotificationCount());
  }, [dispatch, focused, hasUnread]);

  async function startActivity({ activityTypeId, animals, sv_id }: Notification) {
    const activity = types.find((type) => type.sv_id === Number(activityTypeId));
    if (!activity) return;
    const notificationId = sv_id;
    if (activity.sv_id === ACTIVITY_TYPE_ID.pastureMaintenance)
      return dispatch(
        openPastureListForSelection(await getTaskByServerId(sv_id), { notificationId }),
      );
    const storedAnimals = await AnimalManager.byServerIds((animals ?? []).map(({ id }) => id));
    const presentAnimals = storedAnimals.filter((animal) => !hasLeftHerd(animal));
    const dueAnimals = await filterAnimalsWithOpenTask(sv_id, presentAnimals);
    if (dueAnimals.length > 0)
      await start({ activity, animals: dueAnimals, screenParams: { notificationId } });
    else if (presentAnimals.length > 0) say(t('TASK_ALREADY_COMPLETED'));
    else if (storedAnimals.length > 0) say(t('ANIMALS_GONE'));
    else dispatch(openHerdListForSelection({ activity, notificationId }));
  }

  const open = (tapped: Notification) =>
    attempt('notifications: open', async () => {
      await markNotificationRead(tapped.sv_id);
      if (closedStatuses.includes(tapped.taskStatus)) {
        list.retry();
        say(t('TASK_ALREADY_COMPLETED'));
      } else if (tapped.taskTypeId === DEFAULT_TASK_TYPE_ID || !tapped.isClickable) {
        const event = await getTaskByServerId(tapped.sv_id);
        if (event) openRoute('CalendarEvent', { event });
        else list.retry();
      } else await startActivity(tapped);
    });

  return (
    <Screen
      scroll={false}
      toast={toast}
      header={<Header title={t('NOTIFICATION')} onMenu={openMenu} bottomLine />}
    >
      <RecordList
        {...list}
        items={groupByAge(list.items, now)}
        onEndReached={list.loadMore}
        onRetry={list.retry}
        row={(item) =>
          'sv_id' in item ? (
            <NotificationRow notification={item} onPress={() => void open(item)} />
          ) : (
            <Text color={themeColors.quiet} role="heading" style={styles.part}>
              {t(item.id)}
            </Text>
          )
        }
        empty={{ illustration: 'list', message: t('EMPTY_NOTIFICATION') }}
      />
      {sheets}
    </Screen>
  );
}

const styles = StyleSheet.create({ part: { paddingTop: spacing.l, paddingBottom: spacing.xs } });

import { useIsFocused } from '@react-navigation/native';
import { isSameDay } from 'date-fns/isSameDay';
import { useEffect, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { Header } from '@/components/Header';
import { useAttempt } from '@/components/hooks/useAttempt';
import { useDataVersion } from '@/components/hooks/useDataVersion';
import { RecordList } from '@/components/lists/RecordList';
import { usePages } from '@/components/lists/usePages';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { space, tone } from '@/components/theme';
import { DEFAULT_TASK_TYPE_ID, morphStatus } from '@/constants/serverIds';
import { isGone } from '@/core/animals/animalTraits';
import { AnimalManager } from '@/core/animals/table';
import {
  getNotificationsPage,
  readNotification,
  readNotificationCount,
} from '@/core/notifications/actions';
import { getCompletedAnimals, getTask } from '@/core/tasks/records';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes } from '@/store/hooks';
import type { Notification } from '@/store/rows';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { openMenu, openRoute } from '../navigation';
import { openAnimalSelection } from '../openAnimalSelection';
import { useStartActivity } from '../useStartActivity';
import { NotificationRow } from './NotificationRow';

const settled: (number | null)[] = [morphStatus.COMPLETED, morphStatus.OUTDATED];

type Item = Notification | { id: 'TODAY' | 'EARLIER' };

/** Those of today first, each part under its name. */
function inParts(all: readonly Notification[]): Item[] {
  const now = new Date();
  const isNew = ({ created_at }: Notification) => isSameDay(created_at, now);
  const parts = [
    ['TODAY', all.filter(isNew)],
    ['EARLIER', all.filter((one) => !isNew(one))],
  ] as const;
  return parts.flatMap(([id, rows]) => (rows.length > 0 ? [{ id }, ...rows] : []));
}

/** What the ranch asks for, and the way to do it. */
export function NotificationsScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const types = useActivityTypes();
  const list = usePages(getNotificationsPage, undefined, useDataVersion());
  const { attempt, say, toast } = useAttempt();
  const { start, sheets } = useStartActivity(t('BACK_TO_NOTIFICATION'));

  const focused = useIsFocused();
  const unseen = useAppSelector(({ notification }) => notification.totalUnreadCount > 0);
  const opened = useRef(false);
  useEffect(() => {
    // Also what comes while the list is in sight, and a count that was on its way.
    if (!focused || (opened.current && !unseen)) return;
    opened.current = true;
    void dispatch(readNotificationCount());
  }, [dispatch, focused, unseen]);

  async function perform({ activityTypeId, animals, sv_id, isSystemGenerated }: Notification) {
    const activity = types.find((type) => type.sv_id === Number(activityTypeId));
    if (!activity) return;
    const notificationId = sv_id;
    const named = (animals ?? []).map(({ id }) => id);
    // The dashboard asks for the same, one by one. What people have planned is for all, whatever was done before.
    const done = isSystemGenerated ? await getCompletedAnimals(sv_id) : new Set();
    const left = named.filter((id) => !done.has(id));
    if (left.length < named.length && left.length === 0) return say(t('TASK_ALREADY_COMPLETED'));
    const known = await AnimalManager.byServerIds(left);
    const here = known.filter((animal) => !isGone(animal));
    if (here.length > 0) await start({ activity, animals: here, screenParams: { notificationId } });
    else if (known.length > 0) say(t('ANIMALS_GONE'));
    else dispatch(openAnimalSelection({ activity, notificationId }));
  }

  const open = (one: Notification) =>
    attempt('notifications: open', async () => {
      await readNotification(one.sv_id);
      if (settled.includes(one.taskStatus)) {
        list.retry();
        say(t('TASK_ALREADY_COMPLETED'));
      } else if (one.taskTypeId === DEFAULT_TASK_TYPE_ID || !one.isClickable) {
        const event = await getTask(one.sv_id);
        if (event) openRoute('CalendarEvent', { event });
        else list.retry();
      } else await perform(one);
    });

  return (
    <Screen
      scroll={false}
      toast={toast}
      header={<Header title={t('NOTIFICATION')} onMenu={openMenu} bottomLine />}
    >
      <RecordList
        {...list}
        items={inParts(list.items)}
        onEndReached={list.loadMore}
        onRetry={list.retry}
        row={(item) =>
          'sv_id' in item ? (
            <NotificationRow notification={item} onPress={() => void open(item)} />
          ) : (
            <Text color={tone.quiet} role="heading" style={styles.part}>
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

const styles = StyleSheet.create({ part: { paddingTop: space.l, paddingBottom: space.xs } });

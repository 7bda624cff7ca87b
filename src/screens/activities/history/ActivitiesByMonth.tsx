import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { EmptyState } from '@/components/EmptyState';
import { useLocalData } from '@/components/hooks/useLocalData';
import { Icon } from '@/components/icons/Icon';
import { DelayedSpinner } from '@/components/lists/DelayedSpinner';
import { RecordList } from '@/components/lists/RecordList';
import { usePagedList } from '@/components/lists/usePagedList';
import { RecordListRow } from '@/components/records/RecordListRow';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { cornerRadius, size, spacing, themeColors } from '@/components/theme';
import { ACTIVITY_TYPE_ID } from '@/constants/activityKinds';
import type { MonthWithActivities } from '@/core/activities/readActivityHistory';
import { activityName, getActivitySummary } from '@/core/activities/wording/activityTexts';
import { getCurrentRecordNames } from '@/core/activities/wording/currentRecordNames';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes, useUnits } from '@/store/ranchDataHooks';
import type { Activity, LatestActivity } from '@/store/recordTypes';
import { formatDate_MMM_YY, getOnlyDateNumber, getOnlyShortMonth } from '@/utils/formatDates';
import { ActivityDetailSheet } from './ActivityDetailSheet';

/**
 * An entry in the list of activities. It may stand for several animals if the activity was recorded
 * for all of them at once.
 */
interface HistoryEntry {
  id: string;
  first: Activity;
  counts: number;
  total: number;
  activityDate: number | null;
  /** The activity that opens in a sheet when the user presses this entry. */
  detail: Activity | LatestActivity;
}

interface Props {
  /** The months in which activities were recorded, newest first. */
  months: MonthWithActivities[] | undefined;
  loadEntries: (month: MonthWithActivities, page: number) => Promise<HistoryEntry[]>;
  /** When this value changes, the list calls `loadEntries` again for the expanded month. */
  dataVersion: unknown;
  /**
   * True if the list shows the activities of a single animal. Its entries then don't show a number
   * of animals.
   */
  singleAnimal?: boolean;
  loading?: boolean;
  error?: string;
  onRetry?: () => void;
  empty: { message: string; description?: string };
  floating?: ReactNode;
}

type Item = { id: string } & (
  | { month: MonthWithActivities }
  | { entry: HistoryEntry; last: boolean }
  | { end: true }
);

/** Lists activities by month. One month is expanded at a time. */
export function ActivitiesByMonth({
  months = [],
  loadEntries,
  dataVersion,
  singleAnimal = false,
  empty,
  ...list
}: Props) {
  const [start, setStart] = useState<number>();
  const [opened, setOpened] = useState<{ entry: HistoryEntry; open: boolean }>();
  const open = months.find((month) => month.start === start);
  const pages = usePagedList(
    async (page) => (open ? loadEntries(open, page) : []),
    start,
    dataVersion,
  );
  const { data: names } = useLocalData(getCurrentRecordNames, undefined, dataVersion);
  const t = useTranslate();
  const units = useUnits();
  const types = useActivityTypes();

  // While the activities of a month load, `pages` still contains the activities of the month that
  // was expanded before.
  const monthEntries = pages.items.filter(
    ({ activityDate }) =>
      open && Number(activityDate) >= open.start && Number(activityDate) < open.end,
  );
  const entryItems: Item[] = monthEntries.map((entry, at) => ({
    id: entry.id,
    entry,
    last: at === monthEntries.length - 1,
  }));
  const items = months.flatMap((month): Item[] => {
    const item = { id: String(month.start), month };
    return month.start === start ? [item, ...entryItems, { id: 'end', end: true }] : [item];
  });
  return (
    <>
      <RecordList
        {...list}
        items={items}
        empty={{ illustration: 'list', ...empty }}
        row={(item) => {
          if ('month' in item) {
            const isOpen = item.month.start === start;
            return (
              <MonthHeader
                month={item.month}
                open={isOpen}
                onPress={() => setStart(isOpen ? undefined : item.month.start)}
              />
            );
          }
          if ('end' in item)
            return pages.error ? (
              <EmptyState message={pages.error} />
            ) : (
              <NextPage
                key={monthEntries.length}
                loading={monthEntries.length === 0}
                onReached={pages.loadMore}
              />
            );
          const { first, counts, total, activityDate } = item.entry;
          const isPasture = first.activityTypeId === ACTIVITY_TYPE_ID.pastureMaintenance;
          const summary =
            names &&
            getActivitySummary(
              first,
              { count: counts, total },
              { ...names, t, units },
              singleAnimal,
            );
          const countText =
            !singleAnimal && first.activityTypeId !== ACTIVITY_TYPE_ID.calving
              ? `${t(isPasture ? 'PASTURE_COUNT' : 'ANIMAL_COUNT')}${t('COLON')} ${counts}`
              : undefined;
          return (
            <View
              style={[
                styles.entry,
                opened?.open && opened.entry.id === item.id && styles.opened,
                item.last && styles.last,
              ]}
            >
              <RecordListRow
                picture={<DayLabel date={activityDate} />}
                title={activityName(first, t, types, counts)}
                text={[summary, countText].filter(Boolean).join('\n')}
                onPress={() => setOpened({ entry: item.entry, open: true })}
              />
            </View>
          );
        }}
      />
      <ActivityDetailSheet
        activity={opened?.entry.detail}
        open={opened?.open ?? false}
        onClose={() => opened && setOpened({ ...opened, open: false })}
      />
    </>
  );
}

interface MonthProps {
  month: MonthWithActivities;
  open: boolean;
  onPress: () => void;
}

/** A month in the history. Pressing it expands or collapses its activities. */
export function MonthHeader({ month: { start, count }, open, onPress }: MonthProps) {
  const t = useTranslate();
  return (
    <Touchable
      onPress={onPress}
      aria-expanded={open}
      style={[styles.month, open && styles.openMonth]}
    >
      <View style={styles.texts}>
        <Text variant="item" color={open ? themeColors.link : undefined}>
          {formatDate_MMM_YY(start)}
        </Text>
        <Text variant="caption">
          {t(count > 1 ? 'COUNT_ACTIVITIES' : 'COUNT_ACTIVITY').replace('$', String(count))}
        </Text>
      </View>
      <View style={styles.toggle}>
        <Icon name={open ? 'minus' : 'plus'} color={open ? themeColors.title : themeColors.link} />
      </View>
    </Touchable>
  );
}

/** A round label with the day and weekday of a date. Large text makes it higher. */
export const DayLabel = ({ date }: { date: number | null }) => (
  <View style={styles.day}>
    <Text variant="item">{getOnlyDateNumber(date)}</Text>
    <Text variant="tiny">{getOnlyShortMonth(date)}</Text>
  </View>
);

/**
 * Item at the end of the list. More activities are loaded as soon as the list renders this item,
 * shortly before the user reaches the end.
 */
function NextPage({ loading, onReached }: { loading: boolean; onReached: () => void }) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each page.
  useEffect(onReached, []);
  return loading ? <DelayedSpinner /> : null;
}

const styles = StyleSheet.create({
  month: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.m,
    minHeight: 68,
    marginTop: spacing.m,
    padding: spacing.m,
    borderRadius: cornerRadius.card,
    backgroundColor: themeColors.page,
  },
  openMonth: { borderBottomLeftRadius: 0, borderBottomRightRadius: 0 },
  texts: { flex: 1, gap: 2 },
  toggle: {
    width: size.touch,
    height: size.touch,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: themeColors.edge,
    borderRadius: cornerRadius.full,
  },
  day: {
    minWidth: size.touch,
    alignItems: 'center',
    padding: spacing.xs,
    borderRadius: cornerRadius.full,
    backgroundColor: themeColors.ground,
  },
  entry: { paddingHorizontal: spacing.m, backgroundColor: themeColors.page },
  opened: { backgroundColor: themeColors.tinted },
  last: {
    overflow: 'hidden',
    borderBottomLeftRadius: cornerRadius.card,
    borderBottomRightRadius: cornerRadius.card,
  },
});

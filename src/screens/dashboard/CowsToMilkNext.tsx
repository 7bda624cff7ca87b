import { StyleSheet, View } from 'react-native';
import { ActivityIcon } from '@/components/activities/ActivityIcon';
import { EarTag, type EarTagData } from '@/components/animals/EarTag';
import { joinTexts } from '@/components/capitalization';
import { useCurrentTime } from '@/components/hooks/useCurrentTime';
import { Card } from '@/components/records/Card';
import { Chip, ChipList } from '@/components/records/Chip';
import {
  CardCarouselSection,
  type DashboardSectionProps,
  EmptyCard,
} from '@/components/records/DashboardSection';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import { ACTIVITY_TYPE_ID } from '@/constants/activityKinds';
import { AnimalManager } from '@/core/animals/tableManager';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes } from '@/store/ranchDataHooks';
import type { CowsToMilkInHour } from '@/store/recordTypes';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { addDurationTime } from '@/utils/dateArithmetic';
import { formatDate, formatTimeOfDay } from '@/utils/formatDates';
import { parseServerTime } from '@/utils/parseDates';
import { parseJsonOr, truncateId } from '@/utils/texts';
import { openHerdListForSelection } from '../openHerdListForSelection';

const MAX_COWS = 3;
const DAY = 24 * 60 * 60 * 1000;

type Cow = EarTagData & { id: number };
const cowsOf = ({ cattle }: CowsToMilkInHour) => parseJsonOr<Cow[]>(cattle, []);

/** Returns the local time of a milking. The server sends its day and hour in UTC. */
const dueOf = ({ dueDate, dueTime }: CowsToMilkInHour) =>
  addDurationTime(parseServerTime(dueDate), dueTime * 60);

/**
 * Shows at which times which cows have to be milked next. Pressing a time selects its cows, to
 * record their milking.
 */
export function CowsToMilkNext(widget: DashboardSectionProps) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const types = useActivityTypes();
  const times = useAppSelector(({ dashboard }) => dashboard.cowsReadyForMilkingData);
  const yesterday = useCurrentTime() - DAY;
  const isMissed = (time: CowsToMilkInHour) => dueOf(time).getTime() < yesterday;
  // Milkings that are more than a day overdue come last, because their cows probably give no milk
  // any more.
  const missedLast = [...times].sort((a, b) => Number(isMissed(a)) - Number(isMissed(b)));

  const milk = async (time: CowsToMilkInHour) => {
    const animals = await AnimalManager.byServerIds(cowsOf(time).map(({ id }) => id));
    const activity = types.find(({ sv_id }) => sv_id === ACTIVITY_TYPE_ID.milkingSession);
    dispatch(openHerdListForSelection({ activity, animals }));
  };

  const card = (time: CowsToMilkInHour) => {
    const { count } = time;
    const cows = cowsOf(time);
    const due = dueOf(time);
    const when = [formatDate(due) || t('NA'), formatTimeOfDay(due) || t('NA')];
    const cowCount = joinTexts(count, t(count === 1 ? 'COW' : 'COWS'));
    return (
      <Card onPress={() => void milk(time).catch(console.log)} style={styles.card}>
        <View style={styles.head}>
          <ActivityIcon kind="milkingSession" round />
          <Text variant="title" style={styles.many}>
            {cowCount}
          </Text>
        </View>
        <ChipList>
          <Chip icon="clock" label={t('DUE')} text={when} />
        </ChipList>
        <View style={styles.cows}>
          {cows.slice(0, MAX_COWS).map((cow) => (
            <View key={cow.id} style={styles.cow}>
              <EarTag animal={cow} size={18} />
              <Text variant="caption" color={themeColors.text}>
                {truncateId(cow.visualId)}
              </Text>
            </View>
          ))}
          {cows.length > MAX_COWS && <Text variant="caption">{`+${cows.length - MAX_COWS}`}</Text>}
        </View>
      </Card>
    );
  };

  return (
    <CardCarouselSection
      {...widget}
      title={t('COWS_READY_FOR_MILKING').trim()}
      items={missedLast}
      keyOf={({ dueDate, dueTime }) => `${dueDate} ${dueTime}`}
      card={card}
      empty={<EmptyCard illustration="animals" text={t('NO_COWS_READY_FOR_MILKING_ALERTS')} />}
    />
  );
}

const styles = StyleSheet.create({
  card: { flexGrow: 1 },
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.s + 2 },
  many: { flexShrink: 1 },
  cows: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.s + 2 },
  cow: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
});

import { StyleSheet, View } from 'react-native';
import { ActivityTile } from '@/components/activities/ActivityTile';
import { EarTagStrip } from '@/components/animals/EarTagStrip';
import { EmptyState } from '@/components/EmptyState';
import { useRead } from '@/components/hooks/useRead';
import { DelayedSpinner } from '@/components/lists/DelayedSpinner';
import { Chip } from '@/components/records/Chip';
import { Facts } from '@/components/records/Facts';
import { BottomSheet, type SheetProps } from '@/components/sheets/BottomSheet';
import { Text } from '@/components/Text';
import { space, tone } from '@/components/theme';
import { toActivityKind } from '@/constants/activities';
import { getActivityDetails } from '@/core/activities/wording/activityDetails';
import { type ActivityFact, activityName } from '@/core/activities/wording/activityTexts';
import { useTranslate } from '@/localization/i18n';
import { useUnits } from '@/store/hooks';
import type { Activity, LatestActivity } from '@/store/rows';
import { getSplitedDateTime } from '@/utils/dates';

interface Props extends SheetProps {
  /**
   * The activity that the sheet shows. Don't clear it when the sheet closes, so that the content
   * stays visible during the animation.
   */
  activity: Activity | LatestActivity | undefined;
  /** True if the sheet shows weights with three decimals. */
  threeDecimals?: boolean;
}

/** Sheet with all details of an activity, its animals and its notes. */
export function ActivityDetailSheet({ activity, threeDecimals, ...sheet }: Props) {
  const t = useTranslate();
  const units = useUnits();
  const { data, error } = useRead(
    async () => activity && (await getActivityDetails(activity, t, units, { threeDecimals })),
    activity,
  );
  if (!activity) return null;
  const name = activityName(activity, t);
  return (
    <BottomSheet
      {...sheet}
      title={name}
      picture={<ActivityTile kind={toActivityKind(activity.activityTypeId)} size={36} />}
      top={
        data && data.animals.length > 0 ? (
          <View style={styles.animals}>
            <EarTagStrip
              animals={data.animals}
              title={name}
              description={t('ACTIVITY_PERFORMED_ON_ANIMALS').replace(
                '$',
                String(data.animals.length),
              )}
            />
          </View>
        ) : null
      }
    >
      {error && <EmptyState illustration="trouble" message={error} />}
      {!data && !error && <DelayedSpinner />}
      {data && (
        <Facts
          dividers
          facts={[
            ...data.facts.map((fact) => ({
              label: fact.label,
              value: displayValue(fact, t('DELETED')),
            })),
            { label: t('NOTES'), value: data.notes.trim(), long: true },
            { label: t('RECORDED_BY'), value: data.recorder },
            { label: t('DATE_TIME'), value: getSplitedDateTime(data.recorded) },
          ]}
        />
      )}
    </BottomSheet>
  );
}

/**
 * Returns the text for a detail of an activity. If the detail names animals that were deleted,
 * returns a list of ear tags in which the deleted animals are marked.
 */
function displayValue({ value, animals = [] }: ActivityFact, deletedText: string) {
  if (!animals.some(({ isDeleted }) => isDeleted)) return value;
  return (
    <View style={styles.mates}>
      {animals.map(({ id, visualId, isDeleted }) => (
        <View key={id} style={styles.mate}>
          <Text color={tone.title}>{visualId}</Text>
          {isDeleted && <Chip text={deletedText} background={tone.danger} color={tone.onAction} />}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  animals: { paddingBottom: space.m },
  mates: { gap: space.xs },
  mate: { flexDirection: 'row', alignItems: 'center', gap: space.s },
});

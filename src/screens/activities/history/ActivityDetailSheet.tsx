import { StyleSheet, View } from 'react-native';
import { ActivityIcon } from '@/components/activities/ActivityIcon';
import { EarTagsOfAnimals } from '@/components/animals/EarTagsOfAnimals';
import { EmptyState } from '@/components/EmptyState';
import { useLocalData } from '@/components/hooks/useLocalData';
import { DelayedSpinner } from '@/components/lists/DelayedSpinner';
import { Chip } from '@/components/records/Chip';
import { FactTable } from '@/components/records/FactTable';
import { BottomSheet, type SheetProps } from '@/components/sheets/BottomSheet';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import { getActivityKindOrTreatment } from '@/constants/activityKinds';
import { getActivityDetails } from '@/core/activities/wording/activityDetails';
import { type ActivityDetailLine, activityName } from '@/core/activities/wording/activityTexts';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes, useUnits } from '@/store/ranchDataHooks';
import type { Activity, LatestActivity } from '@/store/recordTypes';
import { getSplitedDateTime } from '@/utils/formatDates';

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
  const types = useActivityTypes();
  const { data, error } = useLocalData(
    async () => activity && (await getActivityDetails(activity, t, units, { threeDecimals })),
    activity,
  );
  if (!activity) return null;
  const name = activityName(activity, t, types);
  return (
    <BottomSheet
      {...sheet}
      title={name}
      picture={
        <ActivityIcon kind={getActivityKindOrTreatment(activity.activityTypeId)} size={36} />
      }
      top={
        data && data.animals.length > 0 ? (
          <View style={styles.animals}>
            <EarTagsOfAnimals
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
        <FactTable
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
function displayValue({ value, animals = [] }: ActivityDetailLine, deletedText: string) {
  if (!animals.some(({ isDeleted }) => isDeleted)) return value;
  return (
    <View style={styles.mates}>
      {animals.map(({ id, visualId, isDeleted }) => (
        <View key={id} style={styles.mate}>
          <Text color={themeColors.title}>{visualId}</Text>
          {isDeleted && (
            <Chip text={deletedText} background={themeColors.danger} color={themeColors.onAction} />
          )}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  animals: { paddingBottom: spacing.m },
  mates: { gap: spacing.xs },
  mate: { flexDirection: 'row', alignItems: 'center', gap: spacing.s },
});

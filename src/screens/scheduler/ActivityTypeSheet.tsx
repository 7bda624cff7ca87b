import { useState } from 'react';
import { FlatList, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BottomSheet, type SheetProps } from '@/components/sheets/BottomSheet';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { spacing } from '@/components/theme';
import {
  ACTIVITY_TYPE_ID,
  type ActivityCategory,
  isTypeInCategory,
} from '@/constants/activityKinds';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes } from '@/store/ranchDataHooks';
import type { ActivityType } from '@/store/recordTypes';
import { ActivityTypeRow } from '../activities/choose/ActivityTypeRow';
import { CategoryFilter } from '../activities/choose/CategoryFilter';

interface Props extends SheetProps {
  /** The activity type that the scheduled event has so far. */
  linked?: ActivityType;
  /** True if animals are selected for the event. Choosing another activity type deselects them. */
  hasAnimals: boolean;
  onChoose: (activity: ActivityType) => void;
}

/** Bottom sheet for choosing the activity type of a scheduled event. */
export function ActivityTypeSheet({ linked, hasAnimals, onChoose, ...sheet }: Props) {
  const t = useTranslate();
  const { height } = useWindowDimensions();
  const [category, setCategory] = useState<ActivityCategory>('all');
  /**
   * The newly chosen activity type, while the app asks whether the selected animals may be
   * deselected.
   */
  const [unconfirmedType, setUnconfirmedType] = useState<ActivityType>();
  const types = useActivityTypes().filter(
    (type) =>
      isTypeInCategory(type, category) && type.sv_id !== ACTIVITY_TYPE_ID.pastureMaintenance,
  );
  const choose = (activity: ActivityType) =>
    hasAnimals && activity.sv_id !== linked?.sv_id
      ? setUnconfirmedType(activity)
      : onChoose(activity);

  return (
    <BottomSheet {...sheet} title={t('SELECT_ACTIVITY')} height={Math.max(400, height - 100)}>
      <View style={styles.wide}>
        <CategoryFilter chosen={category} onChoose={setCategory} />
      </View>
      <FlatList
        style={[styles.wide, styles.list]}
        contentContainerStyle={styles.rows}
        data={types}
        keyExtractor={({ id }) => id}
        role="radiogroup"
        aria-label={t('SELECT_ACTIVITY')}
        renderItem={({ item }) => (
          <ActivityTypeRow
            type={item}
            chosen={item.sv_id === linked?.sv_id}
            onPress={() => choose(item)}
          />
        )}
      />
      <ConfirmSheet
        open={unconfirmedType !== undefined}
        onClose={() => setUnconfirmedType(undefined)}
        warningIcon
        title={t('ANIMAL_ALREADY_SELECTED')}
        message={t('YOUR_ANIMAL_SELECTION_IS_RESET')}
        confirmLabel={t('OK')}
        onConfirm={() => unconfirmedType && onChoose(unconfirmedType)}
      />
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  wide: { marginHorizontal: -spacing.edge },
  list: { flex: 1 },
  rows: { paddingHorizontal: spacing.edge, paddingBottom: spacing.l },
});

import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActivityIcon } from '@/components/activities/ActivityIcon';
import { EarTagsOfAnimals } from '@/components/animals/EarTagsOfAnimals';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { IconButton } from '@/components/IconButton';
import { ConfirmSheet } from '@/components/sheets/ConfirmSheet';
import { runAfterSheetClosed } from '@/components/sheets/sheetQueue';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { cornerRadius, size, spacing, themeColors } from '@/components/theme';
import { findActivityKindById, getActivityKindOrTreatment } from '@/constants/activityKinds';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { getAnimalsByServerIds } from '@/core/animals/findAnimals';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { useActivityTypes } from '@/store/ranchDataHooks';
import type { ActivityType } from '@/store/recordTypes';
import { ActivityTypeSheet } from './ActivityTypeSheet';

const events = OFFBOARDING_EVENT_INFO.calendar_event;

interface Props {
  /** Server id of the event's activity type, as text; empty if the event has no activity. */
  value: string;
  /** Server ids of the animals that are selected for the event. */
  animals: number[];
  onChange: (value: string, animals: number[]) => void;
  /** Called after the user has chosen an activity type, to let the user select animals for it. */
  onSelectAnimals: (activity: ActivityType, animals: number[]) => void;
}

/** Form field for the activity type of a scheduled event and for its animals. */
export function ActivityTypeAndAnimalsField({ value, animals, onChange, onSelectAnimals }: Props) {
  const t = useTranslate();
  const linked = useActivityTypes().find(({ sv_id }) => String(sv_id) === value);
  const [choosing, setChoosing] = useState(false);
  const [deleting, setDeleting] = useState(false);
  const { data: rows = [] } = useLocalData(
    () => getAnimalsByServerIds(animals),
    animals.join(),
    useLocalDataVersion(),
  );

  const choose = (activity: ActivityType) => {
    const remainingAnimals = activity.sv_id === linked?.sv_id ? animals : [];
    onChange(String(activity.sv_id), remainingAnimals);
    runAfterSheetClosed(() => onSelectAnimals(activity, remainingAnimals));
    setChoosing(false);
  };
  const open = (event: Parameters<typeof getOffBoarding>[0]) => () => {
    setChoosing(true);
    getOffBoarding(event);
  };

  return (
    <View style={styles.section}>
      <Text variant="item" role="heading" color={themeColors.quiet}>
        {t('ACTIVITY')}
      </Text>
      {linked ? (
        <>
          <View style={styles.card}>
            <ActivityIcon kind={getActivityKindOrTreatment(linked.sv_id)} />
            <Text variant="item" numberOfLines={2} style={styles.name}>
              {t(toTranslationKey(linked.name))}
            </Text>
            <IconButton
              icon="delete"
              label={t('DELETE_ACTIVITY')}
              onPress={() => setDeleting(true)}
            />
            <IconButton
              icon="edit"
              color={themeColors.link}
              label={t('SELECT_ACTIVITY')}
              onPress={open(events.event_edit_activity_click)}
            />
          </View>
          {findActivityKindById(linked.sv_id) && (
            <Text variant="caption">
              {t(toTranslationKey(`${linked.activityKey?.toUpperCase()}_EVENT_DESCRIPTION`))}
            </Text>
          )}
          {rows.length > 0 && <EarTagsOfAnimals animals={rows} />}
        </>
      ) : (
        <Touchable onPress={open(events.event_add_activity_click)} style={styles.add}>
          <Text>
            {`${t('ACTIVITY_DETAIL_DESCRIPTION')} '`}
            <Text variant="item" color={themeColors.link} style={styles.link}>
              {t('ADD_ACTIVITY')}
            </Text>
            {`' ${t('BUTTON')}`}
          </Text>
        </Touchable>
      )}
      <ActivityTypeSheet
        open={choosing}
        onClose={() => setChoosing(false)}
        linked={linked}
        hasAnimals={animals.length > 0}
        onChoose={choose}
      />
      <ConfirmSheet
        open={deleting}
        onClose={() => setDeleting(false)}
        danger
        title={t('DELETE_ACTIVITY')}
        message={t('DELETE_ACTIVITY_MESSAGE')}
        confirmLabel={t('DELETE')}
        onConfirm={() => onChange('', [])}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: spacing.m },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    padding: spacing.s,
    borderWidth: 1,
    borderColor: themeColors.edge,
    borderRadius: cornerRadius.card,
  },
  name: { flex: 1, paddingLeft: spacing.s },
  add: { minHeight: size.touch, justifyContent: 'center' },
  link: { textDecorationLine: 'underline' },
});

import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { ActivityIcon } from '@/components/activities/ActivityIcon';
import { Button, ButtonRow } from '@/components/Button';
import { horizontalScrolling } from '@/components/horizontalScrolling';
import { Icon } from '@/components/icons/Icon';
import { SelectAllOrNoneBar } from '@/components/lists/SelectAllOrNoneBar';
import { IconBackground } from '@/components/records/IconBackground';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { size, spacing, themeColors } from '@/components/theme';
import { useTextScale } from '@/components/userTextSize';
import { ACTIVITY_TYPE_ID, findActivityKindById } from '@/constants/activityKinds';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { useActivityTypes } from '@/store/ranchDataHooks';
import type { ActivityType, Animal } from '@/store/recordTypes';
import { openRoute, useParams } from '../navigation';
import { useStartActivity } from '../useStartActivity';

/**
 * Activity types that have their own button below the herd list, because dairy farms use them most.
 */
const frequentTypeIds: readonly number[] = [
  ACTIVITY_TYPE_ID.bodyConditionScore,
  ACTIVITY_TYPE_ID.milkingSession,
  ACTIVITY_TYPE_ID.milkEvaluation,
];

/**
 * Minimum height of the window for showing the names of activities below their icons, at the normal
 * text size. On a phone that is held sideways, and with large text on a small phone, the names are
 * beside smaller icons, so that the herd stays visible.
 */
const MIN_HEIGHT_FOR_NAMES_BELOW_ICONS = 500;

interface Props {
  chosen: Animal[];
  /**
   * The activity for which the user selects animals. Without it, the bar lets the user choose an
   * activity.
   */
  activity?: ActivityType;
  onNone: () => void;
  onAll: () => unknown;
  /** Returns to the dashboard or the notification that has opened the herd list. */
  onLeave: () => void;
}

/**
 * Bar below the herd list: the number of selected animals, and buttons for starting an activity.
 */
export function SelectedAnimalsBar({ chosen, activity, onNone, onAll, onLeave }: Props) {
  const t = useTranslate();
  const params = useParams('Cattle');
  const types = useActivityTypes().filter(({ sv_id }) => frequentTypeIds.includes(sv_id ?? 0));
  const textScale = useTextScale();
  const typeWidth = 82 * textScale;
  const isLow = useWindowDimensions().height < MIN_HEIGHT_FOR_NAMES_BELOW_ICONS * textScale;
  const typeStyle = [styles.kind, isLow ? styles.nameBesideIcon : { width: typeWidth }];
  const iconSize = isLow ? 32 : 48;
  const { start, sheets } = useStartActivity(t('BACK_TO_CATTLE'));
  const { fromChooseActivity, isActivityTracker, notificationId, taskId } = params;
  const screenParams = { fromChooseActivity, isActivityTracker, notificationId, taskId };
  const startActivity = (type: ActivityType, schedule = false) =>
    void start({ activity: type, animals: chosen, schedule, screenParams });

  return (
    <View style={styles.bar}>
      <SelectAllOrNoneBar
        of="ANIMAL"
        count={chosen.length}
        onSelectNone={onNone}
        onSelectAll={onAll}
      />
      {activity ? (
        <View style={styles.buttons}>
          <ButtonRow keepLastWidth>
            {notificationId || isActivityTracker ? (
              <Button
                small={isLow}
                look="secondary"
                label={t(notificationId ? 'BACK_TO_NOTIFICATION' : 'BACK_TO_DASHBOARD')}
                onPress={onLeave}
              />
            ) : (
              !taskId && (
                <Button
                  small={isLow}
                  look="secondary"
                  label={t('SCHEDULE_FOR_LATER')}
                  onPress={() => startActivity(activity, true)}
                />
              )
            )}
            <Button small={isLow} label={t('CONTINUE')} onPress={() => startActivity(activity)} />
          </ButtonRow>
        </View>
      ) : (
        <ScrollView
          {...horizontalScrolling}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.kinds}
        >
          {types.map((type) => {
            const description = findActivityKindById(type.sv_id);
            return (
              <Touchable key={type.id} onPress={() => startActivity(type)} style={typeStyle}>
                {description && <ActivityIcon kind={description.kind} size={iconSize} />}
                <Text variant="label" color={themeColors.title} style={styles.name}>
                  {t(toTranslationKey(type.name))}
                </Text>
              </Touchable>
            );
          })}
          <Touchable
            style={typeStyle}
            onPress={() =>
              openRoute('ChooseActivity', {
                selectedAnimals: chosen,
                animalIds: chosen.map(({ sv_id }) => sv_id),
                isActivityTracker,
              })
            }
          >
            <IconBackground size={iconSize} background={themeColors.chip}>
              <Icon name="more" size={Math.round(iconSize * 0.58)} color={themeColors.title} />
            </IconBackground>
            <Text variant="label" color={themeColors.title} style={styles.name}>
              {t('MORE_ACTIVITIES')}
            </Text>
          </Touchable>
        </ScrollView>
      )}
      {sheets}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    paddingBottom: spacing.s,
    borderTopWidth: 1,
    borderTopColor: themeColors.line,
    backgroundColor: themeColors.page,
  },
  buttons: { paddingHorizontal: spacing.edge },
  kinds: { flexGrow: 1, justifyContent: 'space-between', paddingHorizontal: spacing.m },
  kind: { alignItems: 'center', gap: spacing.xs, paddingVertical: spacing.xs },
  nameBesideIcon: { flexDirection: 'row', minHeight: size.touch, paddingHorizontal: spacing.s },
  name: { textAlign: 'center' },
});

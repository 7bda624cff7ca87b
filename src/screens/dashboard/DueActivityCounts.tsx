import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { Card } from '@/components/records/Card';
import {
  DashboardSection,
  type DashboardSectionProps,
} from '@/components/records/DashboardSection';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import { useHasLargeText } from '@/components/userTextSize';
import { useTranslate } from '@/localization/i18n';
import { useActivityTypes } from '@/store/ranchDataHooks';
import type { DueActivity } from '@/store/recordTypes';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { openHerdListForSelection } from '../openHerdListForSelection';

const MAX_CARDS = 4;

/**
 * Shows for how many animals each activity is due, with one card for each activity. Pressing a card
 * selects the animals.
 */
export function ActivityTracker(widget: DashboardSectionProps) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const types = useActivityTypes();
  const large = useHasLargeText();
  const tracked = useAppSelector(({ animal }) => animal.activityTracker);
  // Sorts the due activities by their number of animals. Activities with equal numbers stay sorted
  // by priority.
  const cards = [...tracked].sort((a, b) => b.count - a.count).slice(0, MAX_CARDS);
  if (cards.length === 0 && !widget.failed) return null;

  const open = ({ taskTypeDesc, animals }: DueActivity) =>
    dispatch(
      openHerdListForSelection({
        activity: types.find(({ sv_id }) => sv_id === taskTypeDesc),
        animals,
        isActivityTracker: true,
      }),
    );

  return (
    <DashboardSection {...widget} title={t('ACTIVITY_TRACKER')}>
      <Card style={styles.panel}>
        {cards.map((tracked) => {
          const hasAnimals = tracked.count > 0;
          return (
            <View key={tracked.name} style={[styles.cell, large && styles.whole]}>
              <Card
                background={tracked.cardColor}
                onPress={hasAnimals ? () => open(tracked) : undefined}
                style={styles.card}
              >
                <View style={styles.icon}>
                  <Icon
                    name={tracked.icon}
                    color={hasAnimals ? themeColors.title : themeColors.disabled}
                  />
                </View>
                <Text variant="display" color={hasAnimals ? undefined : themeColors.quiet}>
                  {tracked.count}
                </Text>
                <Text color={hasAnimals ? undefined : themeColors.quiet}>{t(tracked.name)}</Text>
              </Card>
            </View>
          );
        })}
      </Card>
    </DashboardSection>
  );
}

const styles = StyleSheet.create({
  panel: { flexDirection: 'row', flexWrap: 'wrap', gap: 0, padding: spacing.s },
  cell: { width: '50%', padding: spacing.xs },
  // With large text, each card takes the whole width of the screen instead of half.
  whole: { width: '100%' },
  card: { flexGrow: 1, gap: 0, minHeight: 100 },
  icon: { position: 'absolute', top: spacing.m, right: spacing.m },
});

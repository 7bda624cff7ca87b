import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { addCalvingPriorities } from '@/core/animals/sortByCalvingPriority';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import type { CowDueForCalving } from '@/store/recordTypes';
import { timestampToDateTime } from '@/utils/formatDates';
import { Icon } from '../icons/Icon';
import { Card } from '../records/Card';
import { Chip, ChipList } from '../records/Chip';
import { CardCarouselSection, type DashboardSectionProps } from '../records/DashboardSection';
import { Text } from '../Text';
import { cornerRadius, spacing, themeColors } from '../theme';
import { AnimalCardHeader } from './AnimalCardHeader';

const MAX_CARDS = 5;

interface Props extends DashboardSectionProps {
  cows: readonly CowDueForCalving[];
  /** Called when a card is pressed, to record the cow's calving. */
  onPress: (cow: CowDueForCalving) => unknown;
  empty?: ReactNode;
}

/**
 * Cards for the five cows that will calve next, the most urgent first.
 * `<UpcomingCalvingCards title={t('COWS_READY_FOR_CALVING')} cows={cows} onPress={record} />`
 */
export function UpcomingCalvingCards({ cows, onPress, ...widget }: Props) {
  const t = useTranslate();
  const nextCows = addCalvingPriorities([...cows], t).slice(0, MAX_CARDS);

  const card = (cow: (typeof nextCows)[number]) => {
    const { breedingMethod, breedingActivityDate, expectedCalvingDate, dueDate } = cow;
    const expected = timestampToDateTime(expectedCalvingDate || dueDate) || t('NA');
    const lines = [
      {
        icon: 'breeding',
        label: t('BREEDING'),
        text: breedingMethod
          ? [timestampToDateTime(breedingActivityDate), t(toTranslationKey(breedingMethod))]
          : t('NA'),
      },
      { icon: 'calendar', label: t('EXPECTED_CALVING'), text: expected },
      {
        icon: 'calendar',
        label: t('LAST_CALVING'),
        text: timestampToDateTime(cow.lastCalvingDate) || t('NA'),
      },
    ] as const;
    return (
      <Card background={cow.cardBgColor} onPress={() => onPress(cow)} style={styles.card}>
        <View style={styles.head}>
          <View style={[styles.priority, { backgroundColor: cow.priorityBgColor }]}>
            <Text variant="strong" color={themeColors.onAction}>
              {cow.priority}
            </Text>
          </View>
          <Icon name="right" color={themeColors.title} />
        </View>
        <AnimalCardHeader animal={cow} />
        <ChipList>
          {lines.map((line) => (
            <Chip key={line.label} {...line} background={themeColors.page} />
          ))}
        </ChipList>
      </Card>
    );
  };

  return <CardCarouselSection {...widget} items={nextCows} keyOf={({ id }) => id} card={card} />;
}

const styles = StyleSheet.create({
  card: { flexGrow: 1 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  priority: {
    paddingHorizontal: spacing.m,
    paddingVertical: spacing.xs,
    borderRadius: cornerRadius.full,
  },
});

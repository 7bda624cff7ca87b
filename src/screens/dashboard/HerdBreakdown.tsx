import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import type { IconName } from '@/components/icons/icons';
import { Card } from '@/components/records/Card';
import {
  DashboardSection,
  type DashboardSectionProps,
} from '@/components/records/DashboardSection';
import { Text } from '@/components/Text';
import { size, spacing, themeColors } from '@/components/theme';
import { useHasLargeText } from '@/components/userTextSize';
import { animalTypeIds, breedStatusIds, statusIds } from '@/constants/animals';
import { colors } from '@/constants/colors';
import { getDisplayedAnimalTypeId } from '@/core/animals/animalTraits';
import { useTranslate } from '@/localization/i18n';
import type { TranslationKey } from '@/localization/translationKey';
import type { HerdCount } from '@/store/recordTypes';
import { useAppSelector } from '@/store/store';

interface Category {
  name: TranslationKey;
  icon: IconName;
  color?: string;
  includes: (animals: HerdCount) => boolean;
}

const { Bull, Cow, Calf, replacementHeifer, Steer } = animalTypeIds;

const isActive = ({ animalStatusId }: HerdCount) => animalStatusId === statusIds.Active;
const isActiveType = (type: number) => (animals: HerdCount) =>
  isActive(animals) && getDisplayedAnimalTypeId(animals) === type;

const categories: Category[] = [
  { name: 'ANIMALS', icon: 'group', includes: isActive },
  { name: 'BULLS', icon: 'bull', color: colors.greenColor, includes: isActiveType(Bull) },
  { name: 'COWS', icon: 'cow', color: colors.CowSvg, includes: isActiveType(Cow) },
  { name: 'CALVES', icon: 'calf', color: colors.buttonPrimary, includes: isActiveType(Calf) },
  {
    name: 'PREGNANT_COWS',
    icon: 'pregnancyCheck',
    includes: (animals) =>
      isActiveType(Cow)(animals) && animals.breedStatusId === breedStatusIds.Pregnant,
  },
  {
    name: 'REFERENCE_ANIMALS',
    icon: 'pedigree',
    includes: ({ animalStatusId }) => animalStatusId === statusIds.Reference,
  },
  { name: 'STEER_ANIMAL', icon: 'steer', color: colors.orange100, includes: isActiveType(Steer) },
  {
    name: 'HEIFER_ANIMAL',
    icon: 'heifer',
    color: colors.HeiferSvg,
    includes: isActiveType(replacementHeifer),
  },
];

const total = (counts: HerdCount[]) => counts.reduce((sum, { count }) => sum + count, 0);

/** Shows the number of animals in each category, such as bulls or pregnant cows. */
export function HerdBreakdown(widget: DashboardSectionProps) {
  const t = useTranslate();
  const counts = useAppSelector(({ animal }) => animal.animalChart);
  const wide = useWindowDimensions().width > size.column;
  const large = useHasLargeText();
  return (
    <DashboardSection {...widget} title={t('HERD_BREAKDOWN')}>
      <View style={styles.cards}>
        {categories.map(({ name, icon, color = themeColors.quiet, includes }) => (
          <View key={name} style={[styles.cell, wide && styles.quarter, large && styles.whole]}>
            <Card style={styles.card}>
              <View style={styles.icon}>
                <Icon name={icon} size={28} color={color} />
              </View>
              <Text variant="display">{total(counts.filter(includes))}</Text>
              <Text color={themeColors.quiet}>{t(name)}</Text>
            </Card>
          </View>
        ))}
      </View>
    </DashboardSection>
  );
}

const styles = StyleSheet.create({
  cards: { flexDirection: 'row', flexWrap: 'wrap', margin: -spacing.xs },
  cell: { width: '50%', padding: spacing.xs },
  quarter: { width: '25%' },
  // With large text, each card takes the whole width of the screen instead of half.
  whole: { width: '100%' },
  card: { flexGrow: 1, gap: 0, minHeight: 92, padding: spacing.l },
  icon: { position: 'absolute', top: spacing.m, right: spacing.m },
});

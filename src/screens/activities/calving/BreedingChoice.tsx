import { StyleSheet, View } from 'react-native';
import { SelectionMark } from '@/components/fields/SelectionMark';
import { Card } from '@/components/records/Card';
import { Chip, ChipList } from '@/components/records/Chip';
import { Text } from '@/components/Text';
import { spacing } from '@/components/theme';
import type { getBreedingsOfAnimal } from '@/core/activities/readActivityHistory';
import { useTranslate } from '@/localization/i18n';
import { toTranslationKey } from '@/localization/translationKey';
import { formatDate } from '@/utils/formatDates';
import { parseJsonOr } from '@/utils/texts';

export type BreedingRow = Awaited<ReturnType<typeof getBreedingsOfAnimal>>[number];

interface Props {
  breedings: readonly BreedingRow[];
  chosen: BreedingRow | undefined;
  onChoose: (breeding: BreedingRow) => void;
}

/** Returns the ear tags of the first two bulls of a breeding, with dots if there are more bulls. */
function bullsOf({ bullVisualId }: BreedingRow) {
  const bulls = parseJsonOr<string[]>(bullVisualId, []);
  return bulls.slice(0, 2).join(', ') + (bulls.length > 2 ? ' ,...' : '');
}

/** Lists the breedings of a cow. The chosen one determines the sire of her calves. */
export function BreedingChoice({ breedings, chosen, onChoose }: Props) {
  const t = useTranslate();
  const several = breedings.length > 1;
  return (
    <View style={styles.section}>
      <Text variant="title" role="heading">
        {t('BREEDING_DETAIL')}
      </Text>
      <Text>
        {breedings.length === 0
          ? t('EMPTY_BREEDING_ACTIVITY_MESSAGE')
          : t(several ? 'SELECT_NEW_CALF' : 'SINGLE_BREEDING_DETAIL')}
      </Text>
      {breedings.map((breeding) => (
        <Card
          key={breeding.id}
          role="radio"
          chosen={breeding === chosen}
          onPress={() => onChoose(breeding)}
          style={styles.card}
        >
          <View style={styles.facts}>
            <Text variant="item">{formatDate(breeding.movementDate)}</Text>
            <ChipList>
              <Chip label={t('METHOD')} text={t(toTranslationKey(breeding.breedingMethod))} />
              <Chip label={t('BULL')} text={bullsOf(breeding) || t('UNKNOWN')} />
            </ChipList>
          </View>
          <SelectionMark chosen={breeding === chosen} />
        </Card>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: spacing.m },
  card: { flexDirection: 'row', alignItems: 'center' },
  facts: { flex: 1, gap: spacing.s },
});

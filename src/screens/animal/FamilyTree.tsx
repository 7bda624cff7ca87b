import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { EarTag } from '@/components/animals/EarTag';
import { Icon } from '@/components/icons/Icon';
import { Text } from '@/components/Text';
import { cornerRadius, shadowStyles, spacing, themeColors } from '@/components/theme';
import { useHasLargeText } from '@/components/userTextSize';
import { animalStatusColor, getAnimalTypeIcon } from '@/constants/animals';
import { getDisplayedAnimalTypeId } from '@/core/animals/animalTraits';
import type { FamilyMember } from '@/core/animals/pedigree';
import { useTranslate } from '@/localization/i18n';
import { browserTextScale } from '@/platform/browserTextScale';

/**
 * The width of an animal's box in the family tree: on small phones, on larger ones, and with large
 * text. Four boxes fit side by side on the smallest phone.
 */
const [NARROW, WIDE, LARGE] = [82, 90, 150];
const GAP = spacing.xs;
export const FAMILY_TREE_PADDING = spacing.s;

function useCardWidth() {
  const { width } = useWindowDimensions();
  const room = (width - 2 * FAMILY_TREE_PADDING - 3 * GAP) / 4;
  return useHasLargeText() ? LARGE : Math.min(WIDE, Math.max(NARROW, Math.floor(room)));
}

interface Props extends FamilyMember {
  /** Whether this animal is the mother or the father of the animal drawn below it. */
  role?: 'dam' | 'sire';
  generation?: number;
}

/** Draws an animal's family tree: its parents above it, and their parents above them. */
export function FamilyTree({ animal, dam, sire, role, generation = 1 }: Props) {
  const parents = [
    { role: 'dam', member: dam } as const,
    { role: 'sire', member: sire } as const,
  ].flatMap(({ role, member }) => (member ? { ...member, role } : []));
  return (
    <View style={styles.member}>
      {parents.length > 0 && (
        <>
          <View style={styles.parents}>
            {parents.map((parent, at) => (
              <View key={parent.role}>
                <FamilyTree {...parent} generation={generation + 1} />
                <View style={styles.joint}>
                  <View style={[styles.half, at > 0 && styles.joined]} />
                  <View style={styles.line} />
                  <View style={[styles.half, at < parents.length - 1 && styles.joined]} />
                </View>
              </View>
            ))}
          </View>
          <View style={styles.line} />
        </>
      )}
      <AnimalBox animal={animal} role={role} generation={generation} />
    </View>
  );
}

const labels = { dam: ['DAM', 'GRAND_DAM'], sire: ['SIRE', 'GRAND_SIRE'] } as const;

function AnimalBox({ animal, role, generation = 1 }: Props) {
  const t = useTranslate();
  const width = useCardWidth();
  const type = animal.animalGender || animal.animalType;
  const relation = role && t(labels[role][generation > 2 ? 1 : 0]);
  return (
    <View
      accessible
      style={[styles.box, { minWidth: width, maxWidth: 2 * width }, !role && styles.self]}
    >
      {relation && (
        <Text variant="tiny" style={styles.relation}>
          ({relation})
        </Text>
      )}
      <View style={styles.tag}>
        <EarTag animal={animal} size={14} />
        <Text variant="item" style={styles.id}>
          {animal.visualId}
        </Text>
      </View>
      <View style={styles.fact}>
        <Icon
          name={getAnimalTypeIcon(getDisplayedAnimalTypeId(animal))}
          size={14}
          color={themeColors.title}
        />
        <Text variant="tiny" style={styles.word}>
          {type}
        </Text>
      </View>
      <View style={styles.fact}>
        <View style={[styles.dot, { backgroundColor: animalStatusColor(animal.animalStatusId) }]} />
        <Text variant="tiny" style={styles.word}>
          {animal.animalStatus}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  member: { alignItems: 'center' },
  // Aligns both parents at the bottom, because the tree above one of them may be higher.
  parents: { flexDirection: 'row', alignItems: 'flex-end' },
  joint: { flexDirection: 'row', height: spacing.l },
  half: { flex: 1 },
  joined: { borderBottomWidth: 1, borderBottomColor: themeColors.edge },
  line: { width: 1, minHeight: spacing.m, backgroundColor: themeColors.edge },
  box: {
    gap: spacing.xs,
    marginHorizontal: GAP / 2,
    padding: 5,
    borderWidth: 1,
    borderColor: themeColors.line,
    borderRadius: 8,
    backgroundColor: themeColors.page,
    ...shadowStyles.card,
  },
  self: { borderWidth: 2, borderColor: themeColors.action },
  // Gives the family relation above an animal's ear tag enough room for the long word
  // "(Grand-mère)" on one line.
  relation: { textAlign: 'center', marginHorizontal: -spacing.xs },
  tag: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  id: {
    flexShrink: 1,
    minWidth: 0,
    fontSize: 13 * browserTextScale,
    lineHeight: 18 * browserTextScale,
  },
  fact: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 3,
    maxWidth: '100%',
    paddingHorizontal: spacing.xs,
    paddingVertical: 2,
    borderRadius: cornerRadius.field,
    backgroundColor: themeColors.ground,
  },
  dot: { width: 6, height: 6, borderRadius: cornerRadius.full },
  word: { flexShrink: 1, minWidth: 0, color: themeColors.text },
});

import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { animalStatusColor, animalTypeIcon } from '@/constants/animals';
import { colors } from '@/constants/colors';
import {
  canBeSelected,
  displayedType,
  displayedTypeId,
  isFemale,
} from '@/core/animals/animalTraits';
import { useTranslate } from '@/localization/i18n';
import type { Animal } from '@/store/rows';
import { SelectionMark } from '../fields/SelectionMark';
import { IconButton } from '../IconButton';
import { Chip, Chips } from '../records/Chip';
import { Text } from '../Text';
import { Touchable } from '../Touchable';
import { radius, size, space, tone } from '../theme';
import { EarTagBadge } from './EarTag';

interface Props {
  animal: Animal;
  /** Without it the card only tells. */
  onPress?: () => void;
  /** For a card that can be chosen: whether it is, and what a press on its mark does. */
  chosen?: boolean;
  onChoose?: () => void;
  /** For an animal that should not be chosen: says why. */
  onWarningPress?: () => void;
  /** One more line: its weight, what was last done to it. */
  children?: ReactNode;
  /** At the foot, what is pressed by itself: its groups, its place. */
  links?: ReactNode;
}

const PADDING = space.s + 2;

/** An animal as every list shows it: its tag first, then what it is and how it is. `<AnimalCard animal={animal} onPress={open} />` */
export function AnimalCard({
  animal,
  onPress,
  chosen = false,
  onChoose,
  onWarningPress: onMark,
  children,
  links,
}: Props) {
  const t = useTranslate();
  const tag = animal.visualId ?? '';
  const marks = Number(Boolean(onMark)) + Number(Boolean(onChoose));
  const facts = (
    <>
      <View style={[styles.head, marks > 0 && { paddingRight: marks * size.touch - PADDING }]}>
        <EarTagBadge animal={animal} />
        <View style={styles.texts}>
          <Text variant="title">{tag}</Text>
          <Chips>
            <AnimalTypeChip animal={animal} />
            <StatusChip animal={animal} />
          </Chips>
        </View>
      </View>
      {children}
    </>
  );
  const look = [styles.animal, children ? styles.tight : null];
  return (
    <View style={[styles.card, onPress && styles.edge, chosen && styles.chosen]}>
      <View>
        {onPress ? (
          <Touchable onPress={onPress} style={look}>
            {facts}
          </Touchable>
        ) : (
          <View style={look}>{facts}</View>
        )}
        <View style={[styles.marks, children ? styles.above : null]}>
          {onMark && (
            <IconButton icon="warning" color={tone.warning} label={t('WARNING')} onPress={onMark} />
          )}
          {onChoose && (
            <Touchable
              role="checkbox"
              aria-checked={chosen}
              aria-label={`${t('SELECT')} ${tag}`}
              disabled={!canBeSelected(animal)}
              onPress={onChoose}
              style={[styles.mark, !canBeSelected(animal) && styles.off]}
            >
              <SelectionMark chosen={chosen} multiple size={26} />
            </Touchable>
          )}
        </View>
      </View>
      {links && <View style={styles.links}>{links}</View>}
    </View>
  );
}

/** "Cow", with its head. */
export const AnimalTypeChip = ({ animal }: { animal: Animal }) => (
  <Chip icon={animalTypeIcon(displayedTypeId(animal))} text={displayedType(animal)} />
);

/** "Active | Pregnant"; only females have the second. */
function StatusChip({ animal }: { animal: Animal }) {
  const t = useTranslate();
  const { isDeleted, animalStatusId, animalStatus, breedStatusId, breedStatusName } = animal;
  return (
    <Chip
      dot={isDeleted ? colors.switchButtonDisable : animalStatusColor(animalStatusId)}
      text={[
        isDeleted ? t('DELETED') : animalStatus,
        isFemale(animal) && Number(breedStatusId) > 0 && breedStatusName,
      ]}
    />
  );
}

const styles = StyleSheet.create({
  card: {
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: radius.card,
    backgroundColor: tone.page,
  },
  edge: { borderColor: tone.edge },
  links: { padding: space.m, borderTopWidth: 1, borderTopColor: tone.line },
  chosen: {
    borderColor: tone.action,
    boxShadow: `0 0 0 1px ${tone.action}`,
    backgroundColor: tone.tinted,
  },
  animal: {
    gap: 1,
    padding: PADDING,
    borderRadius: radius.card,
  },
  // Five of them have room on a small phone.
  tight: { paddingVertical: space.xs + 2 },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s + 2 },
  texts: { flex: 1, gap: 2 },
  marks: { position: 'absolute', top: 0, bottom: 0, right: 0, flexDirection: 'row' },
  // The last line has the whole width.
  above: { bottom: 'auto', height: 60 },
  mark: {
    width: size.touch,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.card,
  },
  off: { opacity: 0.4 },
});

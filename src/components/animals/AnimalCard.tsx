import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { animalStatusColor, getAnimalTypeIcon } from '@/constants/animals';
import { colors } from '@/constants/colors';
import {
  getDisplayedAnimalType,
  getDisplayedAnimalTypeId,
  isAnimalSelectable,
  isFemale,
} from '@/core/animals/animalTraits';
import { useTranslate } from '@/localization/i18n';
import type { Animal } from '@/store/recordTypes';
import { SelectionMark } from '../fields/SelectionMark';
import { IconButton } from '../IconButton';
import { Chip, ChipList } from '../records/Chip';
import { Text } from '../Text';
import { Touchable } from '../Touchable';
import { cornerRadius, size, spacing, themeColors } from '../theme';
import { EarTagBadge } from './EarTag';

interface Props {
  animal: Animal;
  /** Called when the card is pressed. Without this function, the card is not a button. */
  onPress?: () => void;
  /** Whether the animal is selected. */
  chosen?: boolean;
  /**
   * Called when the card's checkbox is pressed. Without this function, the card has no checkbox.
   */
  onChoose?: () => void;
  /**
   * Called when the user presses the warning icon, which marks an animal that is unsuitable for an
   * activity. Without this function, the card has no warning icon.
   */
  onWarningPress?: () => void;
  /** A further line about the animal, such as its weight or its last activity. */
  children?: ReactNode;
  /** Buttons at the bottom of the card, such as links to the animal's groups or pasture. */
  links?: ReactNode;
}

const PADDING = spacing.s + 2;

/**
 * An animal in a list, with its ear tag, type and status. `<AnimalCard animal={animal}
 * onPress={open} />`
 */
export function AnimalCard({
  animal,
  onPress,
  chosen = false,
  onChoose,
  onWarningPress,
  children,
  links,
}: Props) {
  const t = useTranslate();
  const tag = animal.visualId ?? '';
  const buttonCount = Number(Boolean(onWarningPress)) + Number(Boolean(onChoose));
  const content = (
    <>
      <View
        style={[
          styles.head,
          buttonCount > 0 && { paddingRight: buttonCount * size.touch - PADDING },
        ]}
      >
        <EarTagBadge animal={animal} />
        <View style={styles.texts}>
          <Text variant="title">{tag}</Text>
          <ChipList>
            <AnimalTypeChip animal={animal} />
            <StatusChip animal={animal} />
          </ChipList>
        </View>
      </View>
      {children}
    </>
  );
  const look = [styles.animal, children ? styles.lessPadding : null];
  return (
    <View style={[styles.card, onPress && styles.border, chosen && styles.chosen]}>
      <View>
        {onPress ? (
          <Touchable onPress={onPress} style={look}>
            {content}
          </Touchable>
        ) : (
          <View style={look}>{content}</View>
        )}
        <View style={[styles.buttons, children ? styles.aboveLastLine : null]}>
          {onWarningPress && (
            <IconButton
              icon="warning"
              color={themeColors.warning}
              label={t('WARNING')}
              onPress={onWarningPress}
            />
          )}
          {onChoose && (
            <Touchable
              role="checkbox"
              aria-checked={chosen}
              aria-label={`${t('SELECT')} ${tag}`}
              disabled={!isAnimalSelectable(animal)}
              onPress={onChoose}
              style={[styles.checkbox, !isAnimalSelectable(animal) && styles.disabled]}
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

/** A chip with the animal's type and icon, such as "Cow". */
export const AnimalTypeChip = ({ animal }: { animal: Animal }) => (
  <Chip
    icon={getAnimalTypeIcon(getDisplayedAnimalTypeId(animal))}
    text={getDisplayedAnimalType(animal)}
  />
);

/**
 * A chip with the animal's status, such as "Active". For females, it also has the breeding status:
 * "Active | Pregnant".
 */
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
    borderRadius: cornerRadius.card,
    backgroundColor: themeColors.page,
  },
  border: { borderColor: themeColors.edge },
  links: { padding: spacing.m, borderTopWidth: 1, borderTopColor: themeColors.line },
  chosen: {
    borderColor: themeColors.action,
    boxShadow: `0 0 0 1px ${themeColors.action}`,
    backgroundColor: themeColors.tinted,
  },
  animal: {
    gap: 1,
    padding: PADDING,
    borderRadius: cornerRadius.card,
  },
  // Animal cards have little padding, so that five cards fit on the screen of a small phone.
  lessPadding: { paddingVertical: spacing.xs + 2 },
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.s + 2 },
  texts: { flex: 1, gap: 2 },
  buttons: { position: 'absolute', top: 0, bottom: 0, right: 0, flexDirection: 'row' },
  // The last line of an animal card needs the whole width, so the checkbox and the warning icon end
  // above it.
  aboveLastLine: { bottom: 'auto', height: 60 },
  checkbox: {
    width: size.touch,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: cornerRadius.card,
  },
  disabled: { opacity: 0.4 },
});

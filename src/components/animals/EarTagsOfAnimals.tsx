import { useState } from 'react';
import { FlatList, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { BottomSheet, type SheetProps } from '../sheets/BottomSheet';
import { Text } from '../Text';
import { Touchable } from '../Touchable';
import { cornerRadius, size, spacing, themeColors } from '../theme';
import { useTextScale } from '../userTextSize';
import { type EarTagData, EarTagPill } from './EarTag';

const MAX_COLUMNS = 3;
/** Average width in points of a character on an ear tag, at the normal text size. */
const CHARACTER_WIDTH = 7.7;
/** Width in points of the icon and the margins of an ear tag. */
const SPACE_AROUND_TAG = 44;

interface Props {
  animals: readonly EarTagData[];
  /** Title of the sheet that lists all animals. */
  title?: string;
  /** A line below the title of the sheet. */
  description?: string;
}

interface StripProps extends Props {
  /** Number of animals whose ear tags are shown. A button says how many more animals there are. */
  maxTags?: number;
}

/**
 * The ear tags of the first selected animals, and a button that lists all of them.
 * `<EarTagsOfAnimals animals={selectedAnimals} />`
 */
export function EarTagsOfAnimals({ animals, maxTags = 4, ...sheet }: StripProps) {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  const visibleAnimals = animals.slice(0, maxTags);
  const hiddenCount = animals.length - visibleAnimals.length;
  return (
    <View style={styles.strip}>
      {visibleAnimals.map((animal, index) => (
        // Two animals can have the same tag, so only the index is unique.
        // biome-ignore lint/suspicious/noArrayIndexKey: see above
        <EarTagPill key={index} animal={animal} />
      ))}
      {hiddenCount > 0 && (
        <>
          <Touchable
            onPress={() => setOpen(true)}
            aria-label={`+${hiddenCount}, ${t('ANIMALS_SELECTED')}`}
            style={styles.moreButton}
          >
            <Text variant="item" color={themeColors.onAction}>{`+${hiddenCount}`}</Text>
          </Touchable>
          <EarTagSheet {...sheet} animals={animals} open={open} onClose={() => setOpen(false)} />
        </>
      )}
    </View>
  );
}

/**
 * A sheet with the ear tags of all selected animals.
 * `<EarTagSheet animals={animals} open={open} onClose={close} />`
 */
function EarTagSheet({ animals, title, description, ...sheet }: Props & SheetProps) {
  const t = useTranslate();
  const columns = useColumnsForEarTags(animals);
  return (
    <BottomSheet {...sheet} title={title || t('ANIMALS_SELECTED')} height={350}>
      {description && <Text color={themeColors.quiet}>{description}</Text>}
      <FlatList
        data={animals}
        tabIndex={0}
        // FlatList can't change its number of columns.
        key={columns}
        numColumns={columns}
        keyExtractor={(_, index) => String(index)}
        renderItem={({ item }) => (
          <View style={[styles.cell, { width: `${100 / columns}%` }]}>
            <EarTagPill animal={item} />
          </View>
        )}
        bounces={false}
        showsVerticalScrollIndicator={false}
        style={styles.list}
      />
    </BottomSheet>
  );
}

/** Returns the number of columns in which the longest ear tag fits on one line. */
function useColumnsForEarTags(animals: readonly EarTagData[]) {
  const listWidth = Math.min(useWindowDimensions().width, size.column) - 2 * spacing.edge;
  const longest = Math.max(1, ...animals.map(({ visualId }) => visualId?.length ?? 0));
  const widest = longest * CHARACTER_WIDTH * useTextScale() + SPACE_AROUND_TAG;
  return Math.min(MAX_COLUMNS, Math.max(1, Math.floor(listWidth / widest)));
}

const styles = StyleSheet.create({
  strip: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.xs },
  moreButton: {
    minWidth: size.touch,
    minHeight: size.touch,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: spacing.s,
    borderRadius: cornerRadius.field,
    backgroundColor: themeColors.action,
  },
  list: { flexGrow: 0, marginHorizontal: -spacing.xs, marginTop: spacing.s },
  cell: { padding: spacing.xs },
});

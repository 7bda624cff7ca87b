import { useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { BottomSheet, type SheetProps } from '../sheets/BottomSheet';
import { Text } from '../Text';
import { Touchable } from '../Touchable';
import { radius, size, space, tone } from '../theme';
import { type EarTagData, EarTagPill } from './EarTag';

/** Of more animals, only the number is shown. */
const MOST = 4;
const COLUMNS = 3;

interface Props {
  animals: readonly EarTagData[];
  /** Heading of the sheet that lists all of them, and a line under it. */
  title?: string;
  description?: string;
}

/** The animals that a form is about: the first of them, and the number of the others. `<EarTagStrip animals={selectedAnimals} />` */
export function EarTagStrip({ animals, ...sheet }: Props) {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  const shown = animals.slice(0, MOST);
  const more = animals.length - shown.length;
  return (
    <View style={styles.strip}>
      {shown.map((animal, index) => (
        // Two animals may carry the same tag, and the strip never changes its order.
        // biome-ignore lint/suspicious/noArrayIndexKey: see above
        <EarTagPill key={index} animal={animal} />
      ))}
      {more > 0 && (
        <>
          <Touchable
            onPress={() => setOpen(true)}
            aria-label={`+${more}, ${t('ANIMALS_SELECTED')}`}
            style={styles.more}
          >
            <Text variant="item" color={tone.onAction}>{`+${more}`}</Text>
          </Touchable>
          <EarTagSheet {...sheet} animals={animals} open={open} onClose={() => setOpen(false)} />
        </>
      )}
    </View>
  );
}

/** `<EarTagSheet animals={animals} open={open} onClose={close} />` */
function EarTagSheet({ animals, title, description, ...sheet }: Props & SheetProps) {
  const t = useTranslate();
  return (
    <BottomSheet {...sheet} title={title || t('ANIMALS_SELECTED')} height={350}>
      {description && <Text color={tone.quiet}>{description}</Text>}
      <FlatList
        data={animals}
        tabIndex={0}
        numColumns={COLUMNS}
        keyExtractor={(_, index) => String(index)}
        renderItem={({ item }) => (
          <View style={styles.cell}>
            <EarTagPill animal={item} />
          </View>
        )}
        bounces={false}
        showsVerticalScrollIndicator={false}
        style={styles.all}
      />
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  strip: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.xs },
  more: {
    minWidth: size.touch,
    minHeight: size.touch,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.s,
    borderRadius: radius.field,
    backgroundColor: tone.action,
  },
  all: { flexGrow: 0, marginHorizontal: -space.xs, marginTop: space.s },
  cell: { width: `${100 / COLUMNS}%`, padding: space.xs },
});

import { useState } from 'react';
import { FlatList, type LayoutRectangle, StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { BottomSheet, type SheetProps } from '../sheets/BottomSheet';
import { Tap } from '../Tap';
import { Text } from '../Text';
import { radius, size, space, tone } from '../theme';
import { EarTagPill, PILL, type Tagged } from './EarTag';

const MOST = 4;
const COLUMNS = 3;

interface Props {
  animals: readonly Tagged[];
  /** Heading of the sheet that lists all of them, and a line under it. */
  title?: string;
  description?: string;
}

/** The animals that a form is about: as many as fit on a line, and the number of the others. `<EarTagStrip animals={selectedAnimals} />` */
export function EarTagStrip({ animals, ...sheet }: Props) {
  const t = useTranslate();
  const [open, setOpen] = useState(false);
  const [height, setHeight] = useState(PILL);
  /** The pills that had to wrap: they are out of sight, and counted. */
  const [wrapped, setWrapped] = useState<readonly number[]>([]);
  const most = Math.min(MOST, animals.length);
  const more = animals.length - most + wrapped.filter((index) => index < most).length;
  const place = (index: number, { y, height }: LayoutRectangle) => {
    if (index === 0) setHeight(height);
    setWrapped((now) => [...now.filter((other) => other !== index), ...(y > 0 ? [index] : [])]);
  };
  return (
    <View style={styles.strip}>
      <View style={[styles.pills, { height }]}>
        {animals.slice(0, MOST).map((animal, index) => (
          <View
            // Two animals may carry the same tag, and the strip never changes its order.
            // biome-ignore lint/suspicious/noArrayIndexKey: see above
            key={index}
            aria-hidden={wrapped.includes(index)}
            onLayout={({ nativeEvent }) => place(index, nativeEvent.layout)}
            style={styles.pill}
          >
            <EarTagPill animal={animal} />
          </View>
        ))}
      </View>
      {more > 0 && (
        <>
          <Tap
            onPress={() => setOpen(true)}
            aria-label={`+${more}, ${t('ANIMALS_SELECTED')}`}
            style={styles.more}
          >
            <Text variant="item" color={tone.onAction}>{`+${more}`}</Text>
          </Tap>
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
  strip: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  pills: {
    flexShrink: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.s,
    overflow: 'hidden',
  },
  pill: { maxWidth: '100%' },
  more: {
    minWidth: 50,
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

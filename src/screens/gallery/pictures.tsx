import { StyleSheet, View } from 'react-native';
import { EarTag } from '@/components/animals/EarTag';
import { EarTagStrip } from '@/components/animals/EarTagStrip';
import { EmptyState } from '@/components/EmptyState';
import { Icon } from '@/components/icons/Icon';
import { type IconName, icons } from '@/components/icons/icons';
import { PicturesField } from '@/components/pictures/PicturesField';
import { usePictures } from '@/components/pictures/usePictures';
import { scenes } from '@/components/scenes';
import { Text } from '@/components/Text';
import { radius, space, tone } from '@/components/theme';
import { colors } from '@/constants/colors';
import { keysOf } from '@/utils/keysOf';
import { Section } from './Section';

const tags = [
  colors.yellow,
  colors.yellow,
  colors.secondary900,
  colors.bullSVGColor,
  null,
  null,
  colors.primary800,
];
const animals = tags.map((colorCode, index) => ({
  visualId: `A-${104 + index * 13}`,
  colorId: colorCode ? index + 1 : null,
  colorCode,
}));

export const EarTags = () => (
  <Section title="Ear tags">
    <View style={styles.row}>
      {animals.map((animal) => (
        <EarTag key={animal.visualId} animal={animal} size={40} />
      ))}
    </View>
    <EarTagStrip animals={animals} />
    <EarTagStrip animals={animals.slice(0, 2)} />
  </Section>
);

const herd = {
  cow: colors.CowSvg,
  bull: colors.bullSVGColor,
  heifer: colors.HeiferSvg,
  calf: colors.BullCalfSvg,
  steer: colors.SteerSvg,
} satisfies Partial<Record<IconName, string>>;

export const Animals = () => (
  <Section title="Animals">
    {[72, 32, 20].map((size) => (
      <View key={size} style={styles.row}>
        {Object.entries(herd).map(([name, color]) => (
          <Icon key={name} name={name as IconName} size={size} color={color} />
        ))}
      </View>
    ))}
  </Section>
);

export const Icons = () => (
  <Section wide title="Icons">
    <View style={styles.row}>
      {keysOf(icons).map((name) => (
        <View key={name} style={styles.icon}>
          <Icon name={name} />
          <Text variant="tiny" numberOfLines={1}>
            {name}
          </Text>
        </View>
      ))}
    </View>
  </Section>
);

export const Scenes = () => (
  <Section wide title="Nothing to show">
    <View style={styles.row}>
      {keysOf(scenes).map((scene) => (
        <EmptyState key={scene} scene={scene} message={scene} description="What to do about it." />
      ))}
    </View>
  </Section>
);

const photo = (sky: string, land: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><path fill="${sky}" d="M0 0h9v9H0z"/><path fill="${land}" d="M0 6q3-2 5-1t4-1v5H0z"/></svg>`,
  )}`;

export function Pictures() {
  const pictures = usePictures([
    { id: 'north.jpg', name: 'north.jpg', url: photo(colors.darkBlue, colors.bullSVGColor) },
    { id: 'river.jpg', name: 'river.jpg', url: photo(colors.darkYellow, colors.secondary900) },
  ]);
  return (
    <Section title="Pictures">
      <PicturesField
        pictures={pictures}
        uploads={{
          loading: false,
          failures: { 'river.jpg': 'No Internet Connection' },
          retry: () => undefined,
        }}
      />
    </Section>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.m },
  icon: {
    width: 72,
    alignItems: 'center',
    gap: space.xs,
    paddingVertical: space.s,
    borderRadius: radius.field,
    backgroundColor: tone.tinted,
  },
});

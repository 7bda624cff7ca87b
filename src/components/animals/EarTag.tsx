import { StyleSheet, View } from 'react-native';
import { colors } from '@/constants/colors';
import { useEarTagColors } from '@/store/hooks';
import Tag from '../../../assets/icons/tag.svg';
import WhiteTag from '../../../assets/icons/tag-white.svg';
import { Tile } from '../records/Tile';
import { Text } from '../Text';
import { radius, space } from '../theme';

/** What of an animal shows on its ear. */
export interface EarTagData {
  visualId?: string | null;
  colorId?: number | null;
  colorCode?: string | null;
}

/** The tag in the animal's colour; the outlined one stands for the default colour and for none. `<EarTag animal={animal} size={28} />` */
export function EarTag({ animal, size = 20 }: { animal: EarTagData; size?: number }) {
  const defaultColor = useEarTagColors()[0]?.defaultColorId;
  const plain = !animal.colorId || animal.colorId === defaultColor;
  const Drawing = plain ? WhiteTag : Tag;
  return (
    <Drawing
      width={size}
      height={size}
      fill={animal.colorCode || colors.white}
      aria-hidden
      style={styles.tag}
    />
  );
}

/** The tag on a ground of its own, where an animal heads a card. */
export const EarTagBadge = ({ animal }: { animal: EarTagData }) => (
  <Tile round>
    <EarTag animal={animal} size={24} />
  </Tile>
);

/** `<EarTagPill animal={animal} />` */
export function EarTagPill({ animal }: { animal: EarTagData }) {
  return (
    <View style={styles.pill}>
      <EarTag animal={animal} />
      <Text variant="caption" color={colors.activtyTitleColor} style={styles.id} numberOfLines={1}>
        {animal.visualId}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  tag: { flexShrink: 0 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    maxWidth: '100%',
    minHeight: 34,
    paddingHorizontal: space.xs + 2,
    borderRadius: radius.full,
    backgroundColor: colors.lightBlue,
  },
  id: { flexShrink: 1 },
});

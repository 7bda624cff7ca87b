import { StyleSheet, View } from 'react-native';
import { colors } from '@/constants/colors';
import { useEarTagColors } from '@/store/ranchDataHooks';
import Tag from '../../../assets/icons/tag.svg';
import WhiteTag from '../../../assets/icons/tag-white.svg';
import { IconBackground } from '../records/IconBackground';
import { Text } from '../Text';
import { cornerRadius, spacing } from '../theme';

/** The properties of an animal that are shown on its ear tag. */
export interface EarTagData {
  visualId?: string | null;
  colorId?: number | null;
  colorCode?: string | null;
}

/**
 * An ear tag icon in the colour of the animal's tag. Tags in the default colour or without a colour
 * are drawn as an outline. `<EarTag animal={animal} size={28} />`
 */
export function EarTag({ animal, size = 20 }: { animal: EarTagData; size?: number }) {
  const defaultColor = useEarTagColors()[0]?.defaultColorId;
  const outlined = !animal.colorId || animal.colorId === defaultColor;
  const Svg = outlined ? WhiteTag : Tag;
  return (
    <Svg
      width={size}
      height={size}
      fill={animal.colorCode || colors.white}
      aria-hidden
      style={styles.tag}
    />
  );
}

/** An ear tag icon in a coloured circle, for the header of an animal's card. */
export const EarTagBadge = ({ animal }: { animal: EarTagData }) => (
  <IconBackground round>
    <EarTag animal={animal} size={24} />
  </IconBackground>
);

/** An ear tag icon with the id of the animal. `<EarTagPill animal={animal} />` */
export function EarTagPill({ animal }: { animal: EarTagData }) {
  return (
    <View style={styles.pill}>
      <EarTag animal={animal} />
      <Text variant="caption" color={colors.activtyTitleColor} style={styles.id}>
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
    gap: spacing.xs,
    maxWidth: '100%',
    minHeight: 34,
    paddingHorizontal: spacing.xs + 2,
    borderRadius: cornerRadius.full,
    backgroundColor: colors.lightBlue,
  },
  id: { flexShrink: 1 },
});

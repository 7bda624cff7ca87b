import { StyleSheet, View } from 'react-native';
import { animalCountText } from '@/components/animals/animalCountText';
import { Icon } from '@/components/icons/Icon';
import type { IconName } from '@/components/icons/icons';
import { Card } from '@/components/records/Card';
import { Text } from '@/components/Text';
import { shadow, size, space, tone, typography } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { usePreference } from '@/store/hooks';
import type { Pasture } from '@/store/rows';
import { formatMeasure } from '@/utils/numbers';

interface Props {
  place: Pasture;
  animals: number;
  /** Opens the pasture; without it the plate only tells. */
  onPress?: () => void;
}

/** What stands on the land on a map: the pasture's name, its animals and its size. */
export function PastureMapLabel({ place, animals, onPress }: Props) {
  const t = useTranslate();
  const unit = usePreference('AreaUnit');
  return (
    <Card onPress={onPress} style={styles.plate}>
      <Text variant="caption" color={tone.title} numberOfLines={2} style={styles.name}>
        {place.name}
      </Text>
      <View style={styles.facts}>
        <Fact icon="group" text={animalCountText(t, animals)} />
        <Fact icon="area" text={formatMeasure(place.acres, unit)} />
      </View>
    </Card>
  );
}

const Fact = ({ icon, text }: { icon: IconName; text: string }) => (
  <View style={styles.fact}>
    <Icon name={icon} size={14} color={tone.quiet} />
    <Text variant="label">{text}</Text>
  </View>
);

const styles = StyleSheet.create({
  plate: {
    gap: 2,
    justifyContent: 'center',
    minHeight: size.touch,
    paddingVertical: 6,
    paddingHorizontal: 5,
    ...shadow.card,
  },
  name: { maxWidth: 160, fontFamily: typography.item.fontFamily },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.s },
  fact: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});

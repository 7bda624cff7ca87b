import { StyleSheet, View } from 'react-native';
import { animalCountText } from '@/components/animals/animalCountText';
import { Icon } from '@/components/icons/Icon';
import type { IconName } from '@/components/icons/icons';
import { Card } from '@/components/records/Card';
import { Text } from '@/components/Text';
import { shadowStyles, size, spacing, themeColors, typography } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { usePreference } from '@/store/ranchDataHooks';
import type { Pasture } from '@/store/recordTypes';
import { formatMeasure } from '@/utils/numbers';

interface Props {
  pasture: Pasture;
  animals: number;
  /**
   * Called when the user presses the pasture's label. Without this function, the label is not a
   * button.
   */
  onPress?: () => void;
}

/** Label on a map with a pasture's name, size and number of animals. */
export function PastureMapLabel({ pasture, animals, onPress }: Props) {
  const t = useTranslate();
  const unit = usePreference('AreaUnit');
  return (
    <Card onPress={onPress} style={styles.label}>
      <Text variant="caption" color={themeColors.title} numberOfLines={2} style={styles.name}>
        {pasture.name}
      </Text>
      <View style={styles.facts}>
        <Fact icon="group" text={animalCountText(t, animals)} />
        <Fact icon="area" text={formatMeasure(pasture.acres, unit)} />
      </View>
    </Card>
  );
}

const Fact = ({ icon, text }: { icon: IconName; text: string }) => (
  <View style={styles.fact}>
    <Icon name={icon} size={14} color={themeColors.quiet} />
    <Text variant="label">{text}</Text>
  </View>
);

const styles = StyleSheet.create({
  label: {
    gap: 2,
    justifyContent: 'center',
    minHeight: size.touch,
    paddingVertical: 6,
    paddingHorizontal: 5,
    ...shadowStyles.card,
  },
  name: { maxWidth: 160, fontFamily: typography.item.fontFamily },
  // The facts are below each other, so that the labels of neighbouring pastures cover each other less.
  facts: { gap: 2 },
  fact: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
});

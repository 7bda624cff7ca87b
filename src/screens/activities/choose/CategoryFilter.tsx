import { ScrollView, StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { radius, size, space, tone } from '@/components/theme';
import { type ActivityCategory, activityCategories } from '@/constants/activities';
import { useTranslate } from '@/localization/i18n';
import { hasMouse } from '@/platform/pointer';

const categories = Object.entries(activityCategories) as [
  ActivityCategory,
  (typeof activityCategories)[ActivityCategory],
][];

interface Props {
  chosen: ActivityCategory;
  onChoose: (category: ActivityCategory) => void;
}

/** A row of buttons that filter a list of activity types by category. */
export function CategoryFilter({ chosen, onChoose }: Props) {
  const t = useTranslate();
  return (
    <View>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={hasMouse}
        role="radiogroup"
        aria-label={t('ACTIVITIES')}
        contentContainerStyle={styles.categories}
      >
        {categories.map(([name, label]) => (
          <Touchable
            key={name}
            role="radio"
            aria-checked={name === chosen}
            onPress={() => onChoose(name)}
            style={[styles.category, name === chosen && styles.chosen]}
          >
            <Text color={name === chosen ? tone.onAction : tone.text}>{t(label)}</Text>
          </Touchable>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  categories: { gap: space.s, paddingHorizontal: space.edge, paddingVertical: space.m },
  category: {
    minHeight: size.touch,
    justifyContent: 'center',
    paddingHorizontal: space.l,
    borderWidth: 1,
    borderColor: tone.edge,
    borderRadius: radius.full,
  },
  chosen: { borderColor: tone.title, backgroundColor: tone.title },
});

import { ScrollView, StyleSheet, View } from 'react-native';
import { horizontalScrolling } from '@/components/horizontalScrolling';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { cornerRadius, size, spacing, themeColors } from '@/components/theme';
import { type ActivityCategory, activityCategories } from '@/constants/activityKinds';
import { useTranslate } from '@/localization/i18n';
import { hasMouse } from '@/platform/hasMouse';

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
        {...horizontalScrolling}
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
            <Text color={name === chosen ? themeColors.onAction : themeColors.text}>
              {t(label)}
            </Text>
          </Touchable>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  categories: { gap: spacing.s, paddingHorizontal: spacing.edge, paddingVertical: spacing.m },
  category: {
    minHeight: size.touch,
    justifyContent: 'center',
    paddingHorizontal: spacing.l,
    borderWidth: 1,
    borderColor: themeColors.edge,
    borderRadius: cornerRadius.full,
  },
  chosen: { borderColor: themeColors.title, backgroundColor: themeColors.title },
});

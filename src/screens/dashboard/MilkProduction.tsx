import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { joinTexts } from '@/components/capitalization';
import { BarChart } from '@/components/charts/BarChart';
import { Icon } from '@/components/icons/Icon';
import { Card } from '@/components/records/Card';
import {
  DashboardSection,
  type DashboardSectionProps,
} from '@/components/records/DashboardSection';
import { ListSheet } from '@/components/sheets/ListSheet';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { cornerRadius, size, spacing, themeColors } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { toChoices } from '@/localization/translateChoices';
import type { Translate } from '@/localization/translationKey';
import { useAppSelector } from '@/store/store';

/**
 * Returns the periods that users can choose for the milk chart on the dashboard. The current year
 * is at the end of the list.
 */
const milkProductionWidgetDropdownOptions = (t: Translate) => [
  ...toChoices(t, [1, 'LAST_WEEK'], [2, 'THIS_WEEK'], [3, 'LAST_MONTH']),
  { id: 4, sv_id: 4, name: String(new Date().getFullYear()) },
];

const THIS_WEEK = 2;

/** Shows how much milk the herd gave in a period, the average per cow, and the best cow. */
export function MilkProduction(widget: DashboardSectionProps) {
  const t = useTranslate();
  const [period, setPeriod] = useState(THIS_WEEK);
  const [choosing, setChoosing] = useState(false);
  const periodData = useAppSelector(({ dashboard }) => dashboard.milkProduction).filter(
    ({ filterOption }) => filterOption === period,
  );
  const bars = periodData.map(({ title, data }) => ({
    label: title ?? '',
    value: data?.[0]?.value || 0,
  }));
  // Every entry of `periodData` contains the average and the best cow of the whole period, so the
  // app reads only the first entry.
  const { averageMilk, topPerformingCow, topPerformingCowMilkYield } = periodData[0] ?? {};
  const periods = milkProductionWidgetDropdownOptions(t);
  const periodName = periods.find(({ id }) => id === period)?.name;

  const fact = (label: string, value: string) => (
    <View style={styles.fact}>
      <Text variant="caption">{label}</Text>
      <Text variant="strong" style={styles.value}>
        {value}
      </Text>
    </View>
  );

  return (
    <DashboardSection {...widget} title={widget.failed ? t('MILK_PRODUCTION') : undefined}>
      <Card>
        <View style={styles.head}>
          <Text variant="item" role="heading" aria-level={2} style={styles.title}>
            {t('MILK_PRODUCTION')}
          </Text>
          <Touchable
            aria-label={`${t('MILK_PRODUCTION')}, ${periodName}`}
            aria-expanded={choosing}
            onPress={() => setChoosing(true)}
            style={styles.period}
          >
            <Text>{periodName}</Text>
            <Icon name="down" size={20} />
          </Touchable>
        </View>
        {fact(t('AVERAGE_MILK_PER_COW'), joinTexts((averageMilk ?? 0).toFixed(2), t('LITERS')))}
        {fact(
          t('TOP_PERFORMING_COW'),
          joinTexts(
            `${topPerformingCow || t('NA')} | ${topPerformingCowMilkYield ?? 0}`,
            t('LITERS'),
          ),
        )}
        <BarChart label={`${t('MILK_PRODUCTION')}, ${periodName}`} bars={bars} unit="L" />
      </Card>
      <ListSheet
        open={choosing}
        onClose={() => setChoosing(false)}
        title={t('MILK_PRODUCTION')}
        hideSearch
        options={periods}
        isChosen={({ id }) => id === period}
        onPick={({ id }) => {
          setPeriod(id);
          setChoosing(false);
        }}
      />
    </DashboardSection>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.s },
  title: { flexGrow: 1 },
  period: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.s,
    minHeight: size.touch,
    paddingLeft: spacing.m,
    paddingRight: spacing.s,
    borderWidth: 1,
    borderColor: themeColors.edge,
    borderRadius: cornerRadius.field,
    backgroundColor: themeColors.page,
  },
  fact: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    columnGap: spacing.s,
    minHeight: 36,
    paddingHorizontal: spacing.m,
    paddingVertical: spacing.xs,
    borderRadius: cornerRadius.full,
    backgroundColor: themeColors.ground,
  },
  value: { marginLeft: 'auto' },
});

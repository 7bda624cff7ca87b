import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Bars } from '@/components/charts/Bars';
import { Icon } from '@/components/icons/Icon';
import { Card } from '@/components/records/Card';
import { Widget, type WidgetProps } from '@/components/records/Widget';
import { ListSheet } from '@/components/sheets/ListSheet';
import { Text } from '@/components/Text';
import { Touchable } from '@/components/Touchable';
import { radius, size, space, tone } from '@/components/theme';
import { joinTexts } from '@/components/titleCase';
import { milkProductionWidgetDropdownOptions } from '@/constants/selectOptions';
import { useTranslate } from '@/localization/i18n';
import { useAppSelector } from '@/store/store';

const THIS_WEEK = 2;

/** Shows how much milk the herd gave in a period, the average per cow, and the best cow. */
export function MilkProduction(widget: WidgetProps) {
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
  // Every entry contains the average and the best cow of the whole period, so the first entry is
  // enough.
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
    <Widget {...widget} title={widget.failed ? t('MILK_PRODUCTION') : undefined}>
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
        <Bars label={`${t('MILK_PRODUCTION')}, ${periodName}`} bars={bars} unit="L" />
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
    </Widget>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  title: { flexGrow: 1 },
  period: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: size.touch,
    paddingLeft: space.m,
    paddingRight: space.s,
    borderWidth: 1,
    borderColor: tone.edge,
    borderRadius: radius.field,
    backgroundColor: tone.page,
  },
  fact: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    columnGap: space.s,
    minHeight: 36,
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
    borderRadius: radius.full,
    backgroundColor: tone.ground,
  },
  value: { marginLeft: 'auto' },
});

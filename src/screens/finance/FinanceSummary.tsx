import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { joinTexts } from '@/components/capitalization';
import { EmptyState } from '@/components/EmptyState';
import { useFullWidthScrolling } from '@/components/hooks/useFullWidthScrolling';
import { useLocalData, useLocalDataVersion } from '@/components/hooks/useLocalData';
import { DelayedSpinner } from '@/components/lists/DelayedSpinner';
import { BottomSheet } from '@/components/sheets/BottomSheet';
import { Tabs } from '@/components/Tabs';
import { Text } from '@/components/Text';
import { spacing } from '@/components/theme';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { FINANCE_TYPE } from '@/constants/finance';
import { getCategoryTotals, sumIncomeOrExpensesByCategory } from '@/core/finance/financeTotals';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { CategoryChart } from './CategoryChart';
import { FinanceStatement, SHORT_STATEMENT_CATEGORY_COUNT } from './FinanceStatement';

const { INCOME, EXPENSE } = FINANCE_TYPE;
const { income_chart, expense_chart, view_finance_summary } = OFFBOARDING_EVENT_INFO;

const sides = [
  { type: INCOME, title: 'INCOME', event: income_chart },
  { type: EXPENSE, title: 'EXPENSE', event: expense_chart },
] as const;

/** Shows the total income, the total expenses, and a chart of their categories. */
export function FinanceSummary() {
  const t = useTranslate();
  const {
    data: categories,
    error,
    retry,
  } = useLocalData(getCategoryTotals, 'money', useLocalDataVersion());
  const [tab, setTab] = useState(0);
  const [showsFullStatement, setShowsFullStatement] = useState(false);
  const focused = useIsFocused();
  const fullWidth = useFullWidthScrolling();
  const { type, title, event } = sides[tab as 0 | 1];
  useEffect(() => {
    if (focused) getOffBoarding(event);
  }, [focused, event]);

  if (error) {
    return (
      <EmptyState
        illustration="trouble"
        message={error}
        action={<Button look="outline" label={t('TRY_AGAIN')} onPress={retry} />}
      />
    );
  }
  if (!categories) return <DelayedSpinner />;
  const hasMoreLines = sides.some(
    (side) =>
      sumIncomeOrExpensesByCategory(categories, side.type).lines.length >=
      SHORT_STATEMENT_CATEGORY_COUNT,
  );
  return (
    <>
      <ScrollView style={fullWidth.area} contentContainerStyle={[styles.page, fullWidth.content]}>
        <FinanceStatement categories={categories} short>
          {hasMoreLines && (
            <View style={styles.more}>
              <Text style={styles.hint}>{t('FULL_SUMMARY_MESSAGE')}</Text>
              <Button
                look="quiet"
                label={t('VIEW_MORE')}
                onPress={() => {
                  getOffBoarding(view_finance_summary);
                  setShowsFullStatement(true);
                }}
                style={styles.link}
              />
            </View>
          )}
        </FinanceStatement>
        <Tabs
          index={tab}
          onPress={setTab}
          tabs={sides.map((side) => ({ key: side.title, name: t(side.title) }))}
          style={styles.tabs}
        />
        <CategoryChart
          title={joinTexts(t('TOTAL'), t(title))}
          financeTotal={sumIncomeOrExpensesByCategory(categories, type)}
        />
      </ScrollView>
      <BottomSheet
        open={showsFullStatement}
        onClose={() => setShowsFullStatement(false)}
        title={t('FINANCE_SUMMARY')}
      >
        <FinanceStatement categories={categories} />
      </BottomSheet>
    </>
  );
}

const styles = StyleSheet.create({
  page: { gap: spacing.l, paddingVertical: spacing.edge },
  // Keeps the space around the "View More" button small, so that the total is also visible on small
  // phones.
  more: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    marginVertical: -spacing.s,
  },
  hint: { marginRight: spacing.s },
  // Aligns the button's text with the text above it if both don't fit on one line.
  link: { marginLeft: -spacing.s },
  tabs: { marginHorizontal: -spacing.edge },
});

import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { spacing, themeColors } from '@/components/theme';
import { FINANCE_TYPE } from '@/constants/finance';
import {
  type CategoryTotal,
  getFinanceBalance,
  getFirstFinanceRecordDate,
  sumIncomeOrExpensesByCategory,
} from '@/core/finance/financeTotals';
import { useTranslate } from '@/localization/i18n';
import { usePreference } from '@/store/ranchDataHooks';
import { formatDate } from '@/utils/formatDates';
import { formatMoney } from '@/utils/numbers';
import { FinanceTypeIcon } from './FinanceTypeIcon';
import { StatementLine } from './StatementLine';

/**
 * Number of income categories, and of expense categories, that the short version of the financial
 * statement lists.
 */
export const SHORT_STATEMENT_CATEGORY_COUNT = 4;

interface Props {
  categories: readonly CategoryTotal[];
  /** True if the financial statement lists only the first few categories. */
  short?: boolean;
  /**
   * Content above the balance of the financial statement, such as a button that opens the full one.
   */
  children?: ReactNode;
}

/** Financial statement with the ranch's income, expenses and balance since its first record. */
export function FinanceStatement({ categories, short = false, children }: Props) {
  const t = useTranslate();
  const unit = usePreference('CurrencyUnit');
  const since = getFirstFinanceRecordDate(categories);
  return (
    <View style={styles.bill}>
      {[
        { type: FINANCE_TYPE.INCOME, title: t('INCOME') },
        { type: FINANCE_TYPE.EXPENSE, title: t('EXPENSE') },
      ].map(({ type, title }) => {
        const { total, lines } = sumIncomeOrExpensesByCategory(categories, type);
        return (
          <View key={type} style={styles.side}>
            <StatementLine
              sum
              mark={<FinanceTypeIcon type={type} />}
              name={title}
              figure={formatMoney(total, unit)}
            />
            {lines
              .slice(0, short ? SHORT_STATEMENT_CATEGORY_COUNT : undefined)
              .map(({ name, amount }) => (
                <StatementLine
                  key={name}
                  name={name}
                  figure={formatMoney(amount, unit)}
                  style={styles.part}
                />
              ))}
          </View>
        );
      })}
      {children}
      <View style={styles.bar} />
      <StatementLine
        sum
        name={t('TOTAL')}
        text={since === undefined ? undefined : t('SINCE').replace('$', formatDate(since))}
        figure={formatMoney(getFinanceBalance(categories), unit)}
        figureStyle={styles.result}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  bill: { gap: spacing.l },
  side: { gap: spacing.s },
  // Aligns the names of the categories with the heading "Income" or "Expense" above them.
  part: { paddingLeft: 36 + spacing.m },
  bar: { height: spacing.s, marginHorizontal: -spacing.edge, backgroundColor: themeColors.sunken },
  result: { fontSize: 28, lineHeight: 36 },
});

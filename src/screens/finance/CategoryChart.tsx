import { StyleSheet, View } from 'react-native';
import { RingChart } from '@/components/charts/RingChart';
import { Text } from '@/components/Text';
import { cornerRadius, spacing } from '@/components/theme';
import type { FinanceTotal } from '@/core/finance/financeTotals';
import { useTranslate } from '@/localization/i18n';
import { usePreference } from '@/store/ranchDataHooks';
import { formatMoney, formatMoneyShort } from '@/utils/numbers';
import { StatementLine } from './StatementLine';

interface Props {
  /** Title in the middle of the ring chart, such as "Total Income". */
  title: string;
  financeTotal: FinanceTotal;
}

/**
 * Ring chart that shows the share of each category in the income or the expenses, with a legend.
 */
export function CategoryChart({ title, financeTotal: { total, parts } }: Props) {
  const t = useTranslate();
  const unit = usePreference('CurrencyUnit');
  return (
    <View style={styles.shares}>
      <RingChart
        label={`${title}: ${formatMoney(total, unit)}`}
        slices={parts.map(({ label, color, percent }) => ({ key: label, color, amount: percent }))}
      >
        <Text variant="caption" style={styles.centred}>
          {title}
        </Text>
        <Text variant="title" style={styles.centred}>
          {formatMoneyShort(total, unit)}
        </Text>
      </RingChart>
      {parts.map(({ label, color, percent, amount }) => (
        <StatementLine
          key={label}
          mark={<View style={[styles.dot, { backgroundColor: color }]} />}
          name={`${t(label)} (${percent.toFixed(2)}%)`}
          figure={formatMoney(amount, unit)}
          style={styles.part}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  shares: { gap: spacing.s },
  centred: { textAlign: 'center' },
  part: { minHeight: 28 },
  dot: { width: 12, height: 12, borderRadius: cornerRadius.full },
});

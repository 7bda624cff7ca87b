import { StyleSheet, View } from 'react-native';
import { Ring } from '@/components/charts/Ring';
import { Text } from '@/components/Text';
import { radius, space } from '@/components/theme';
import type { FinanceTotal } from '@/core/finance/summary';
import { useTranslate } from '@/localization/i18n';
import { usePreference } from '@/store/hooks';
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
      <Ring
        label={`${title}: ${formatMoney(total, unit)}`}
        slices={parts.map(({ label, color, percent }) => ({ key: label, color, amount: percent }))}
      >
        <Text variant="caption" style={styles.centred}>
          {title}
        </Text>
        <Text variant="title" style={styles.centred}>
          {formatMoneyShort(total, unit)}
        </Text>
      </Ring>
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
  shares: { gap: space.s },
  centred: { textAlign: 'center' },
  part: { minHeight: 28 },
  dot: { width: 12, height: 12, borderRadius: radius.full },
});

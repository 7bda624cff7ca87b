import { StyleSheet, View } from 'react-native';
import { Ring } from '@/components/charts/Ring';
import { Text } from '@/components/Text';
import { radius, space, tone } from '@/components/theme';
import type { Side } from '@/core/finance/summary';
import { useTranslate } from '@/localization/i18n';
import { usePreference } from '@/store/hooks';
import { money, moneyInShort } from '@/utils/numbers';

interface Props {
  /** "Total Income" */
  title: string;
  side: Side;
}

/** What one side is made of, as a ring and in words. */
export function Shares({ title, side: { total, parts } }: Props) {
  const t = useTranslate();
  const unit = usePreference('CurrencyUnit');
  return (
    <View style={styles.shares}>
      <Ring
        label={`${title}: ${money(total, unit)}`}
        slices={parts.map(({ label, color, percent }) => ({ key: label, color, amount: percent }))}
      >
        <Text variant="caption" style={styles.centred}>
          {title}
        </Text>
        <Text variant="title" style={styles.centred}>
          {moneyInShort(total, unit)}
        </Text>
      </Ring>
      {parts.map(({ label, color, percent, amount }) => (
        <View key={label} style={styles.part}>
          <View style={[styles.dot, { backgroundColor: color }]} />
          <Text style={styles.name}>{`${t(label)} (${percent.toFixed(2)}%)`}</Text>
          <Text color={tone.title} style={styles.figure}>
            {money(amount, unit)}
          </Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  shares: { gap: space.s },
  centred: { textAlign: 'center' },
  part: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: 28 },
  dot: { width: 12, height: 12, borderRadius: radius.full },
  name: { flex: 1 },
  figure: { fontVariant: ['tabular-nums'] },
});

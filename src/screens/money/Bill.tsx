import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { space, tone } from '@/components/theme';
import { FINANCE_TYPE } from '@/constants/ids';
import { balanceOf, type Category, sideOf } from '@/core/finance/summary';
import { useTranslate } from '@/localization/i18n';
import { usePreference } from '@/store/hooks';
import { money } from '@/utils/numbers';
import { KindIcon } from './KindIcon';

/** As many lines of each side as the short bill has room for. */
export const SHORT = 4;

interface Props {
  categories: readonly Category[];
  /** Only the first lines of each side. */
  short?: boolean;
  /** Before the result: the way to the whole bill. */
  children?: ReactNode;
}

/** What came in, what went out, and what is left. */
export function Bill({ categories, short = false, children }: Props) {
  const t = useTranslate();
  const unit = usePreference('CurrencyUnit');
  return (
    <View style={styles.bill}>
      {[
        { type: FINANCE_TYPE.INCOME, title: t('INCOME') },
        { type: FINANCE_TYPE.EXPENSE, title: t('EXPENSE') },
      ].map(({ type, title }) => {
        const { total, lines } = sideOf(categories, type);
        return (
          <View key={type} style={styles.side}>
            <View style={styles.line}>
              <KindIcon type={type} />
              <Text variant="title" style={styles.name}>
                {title}
              </Text>
              <Text variant="title" style={styles.figure}>
                {money(total, unit)}
              </Text>
            </View>
            {lines.slice(0, short ? SHORT : undefined).map(({ name, amount }) => (
              <View key={name} style={[styles.line, styles.part]}>
                <Text style={styles.name}>{name}</Text>
                <Text color={tone.title} style={styles.figure}>
                  {money(amount, unit)}
                </Text>
              </View>
            ))}
          </View>
        );
      })}
      {children}
      <View style={styles.bar} />
      <View style={styles.line}>
        <Text variant="title" style={styles.name}>
          {t('TOTAL')}
        </Text>
        <Text variant="title" style={[styles.figure, styles.result]}>
          {money(balanceOf(categories), unit)}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bill: { gap: space.l },
  side: { gap: space.s },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  // Under the name of its side.
  part: { paddingLeft: 36 + space.m },
  name: { flex: 1 },
  figure: { fontVariant: ['tabular-nums'], textAlign: 'right' },
  bar: { height: space.s, marginHorizontal: -space.edge, backgroundColor: tone.sunken },
  result: { fontSize: 28, lineHeight: 36 },
});

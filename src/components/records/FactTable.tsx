import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { Text } from '../Text';
import { spacing, themeColors } from '../theme';
import { useHasLargeText } from '../userTextSize';

export interface Fact {
  label: string;
  /**
   * The value of the fact: a text, or an element such as a chip. "N/A" is shown for an empty value.
   */
  value: ReactNode;
  /** Puts a long value, such as notes, below its label instead of beside it. */
  long?: boolean;
}

interface Props {
  /** Labels with their values. Skips entries that are false: `[…, isFemale && { label, value }]` */
  facts: readonly (Fact | false | null | undefined)[];
  /** Draws thin lines between the facts. */
  dividers?: boolean;
}

/**
 * A table of labels and values. `<FactTable facts={[{ label: t('BREED'), value: breed?.name }]} />`
 */
export function FactTable({ facts, dividers = false }: Props) {
  const t = useTranslate();
  const largeText = useHasLargeText();
  const visibleFacts = facts.filter((fact) => !!fact);
  return (
    <View>
      {visibleFacts.map(({ label, value, long }, at) => {
        const isEmpty = value === undefined || value === null || value === '';
        const stacked = largeText || (long && !isEmpty);
        const isText = isEmpty || typeof value === 'string' || typeof value === 'number';
        return (
          <View
            key={label}
            style={[
              styles.fact,
              stacked && styles.stacked,
              dividers && styles.spaced,
              dividers && at > 0 && styles.line,
            ]}
          >
            <Text color={themeColors.quiet} style={!stacked && styles.half}>
              {label.endsWith(':') ? label : `${label}${t('COLON')}`}
            </Text>
            <View style={!stacked && styles.half}>
              {isText ? (
                <Text color={isEmpty ? themeColors.quiet : themeColors.title}>
                  {isEmpty ? t('N/A') : value}
                </Text>
              ) : (
                value
              )}
            </View>
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  fact: { flexDirection: 'row', gap: spacing.m, minHeight: 34, paddingVertical: 6 },
  stacked: { flexDirection: 'column', gap: 2 },
  spaced: { paddingVertical: spacing.m },
  line: { borderTopWidth: 1, borderTopColor: themeColors.line },
  half: { flex: 1 },
});

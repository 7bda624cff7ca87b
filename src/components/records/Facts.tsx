import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTranslate } from '@/localization/i18n';
import { Text } from '../Text';
import { useLargeText } from '../textScale';
import { space, tone } from '../theme';

export interface Fact {
  label: string;
  /** A text, or something drawn such as a chip. Nothing reads "N/A". */
  value: ReactNode;
  /** Takes the whole width below its label, as notes do. */
  long?: boolean;
}

interface Props {
  /** What is false is left out: `[…, isFemale && { label, value }]` */
  facts: readonly (Fact | false | null | undefined)[];
  /** Thin lines between them, where they don't stand in a card of their own. */
  dividers?: boolean;
}

/** Labels and their values. `<Facts facts={[{ label: t('BREED'), value: breed?.name }]} />` */
export function Facts({ facts, dividers: lines = false }: Props) {
  const t = useTranslate();
  const large = useLargeText();
  const shown = facts.filter((fact) => !!fact);
  return (
    <View>
      {shown.map(({ label, value, long }, at) => {
        const unknown = value === undefined || value === null || value === '';
        const written = unknown || typeof value === 'string' || typeof value === 'number';
        return (
          <View
            key={label}
            style={[
              styles.fact,
              (long || large) && styles.stacked,
              lines && styles.roomy,
              lines && at > 0 && styles.line,
            ]}
          >
            <Text color={tone.quiet} style={!(long || large) && styles.half}>
              {label.endsWith(':') ? label : `${label}${t('COLON')}`}
            </Text>
            <View style={!(long || large) && styles.half}>
              {written ? (
                <Text color={unknown ? tone.quiet : tone.title}>{unknown ? t('N/A') : value}</Text>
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
  fact: { flexDirection: 'row', gap: space.m, minHeight: 34, paddingVertical: 6 },
  stacked: { flexDirection: 'column', gap: 2 },
  roomy: { paddingVertical: space.m },
  line: { borderTopWidth: 1, borderTopColor: tone.line },
  half: { flex: 1 },
});

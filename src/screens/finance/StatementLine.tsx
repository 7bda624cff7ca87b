import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { Text } from '@/components/Text';
import { useLargeText } from '@/components/textScale';
import { space, tone } from '@/components/theme';

interface Props {
  name: string;
  figure: string;
  /** Caption below the name. */
  text?: string;
  /** Icon or coloured dot before the name. */
  mark?: ReactNode;
  /** True for a total, which is written larger. */
  sum?: boolean;
  style?: StyleProp<ViewStyle>;
  figureStyle?: TextStyle;
}

/** Line of a financial statement with a name and an amount. */
export function StatementLine({
  name,
  text,
  figure,
  mark,
  sum = false,
  style,
  figureStyle,
}: Props) {
  const large = useLargeText();
  const variant = sum ? 'title' : undefined;
  return (
    <View style={[styles.line, large && styles.lines, style]}>
      <View style={[styles.label, large && styles.whole]}>
        {mark}
        <View style={styles.name}>
          <Text variant={variant}>{name}</Text>
          {text && <Text variant="caption">{text}</Text>}
        </View>
      </View>
      <Text variant={variant} color={tone.title} style={[styles.figure, !large && figureStyle]}>
        {figure}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  label: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.m },
  name: { flexShrink: 1 },
  // An amount moves below the name if the line is too narrow for both.
  lines: { flexWrap: 'wrap', rowGap: 0 },
  whole: { flexBasis: 'auto' },
  figure: { marginLeft: 'auto', fontVariant: ['tabular-nums'], textAlign: 'right' },
});

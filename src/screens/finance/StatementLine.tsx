import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import { useHasLargeText } from '@/components/userTextSize';

interface Props {
  name: string;
  figure: string;
  /** Small text below the name of the category. */
  text?: string;
  /** Icon or coloured dot before the name of the category. */
  mark?: ReactNode;
  /** True if the line shows a total, which has larger text. */
  sum?: boolean;
  style?: StyleProp<ViewStyle>;
  figureStyle?: TextStyle;
}

/** Line of a financial statement: a category or total with its amount. */
export function StatementLine({
  name,
  text,
  figure,
  mark,
  sum = false,
  style,
  figureStyle,
}: Props) {
  const large = useHasLargeText();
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
      <Text
        variant={variant}
        color={themeColors.title}
        style={[styles.figure, !large && figureStyle]}
      >
        {figure}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.m },
  label: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.m,
  },
  name: { flexShrink: 1 },
  // If the line is too narrow for the name and the amount, the amount moves below the name.
  lines: { flexWrap: 'wrap', rowGap: 0 },
  // On phones, a line whose only flexible part can also shrink never wraps.
  whole: { flexBasis: 'auto', flexShrink: 0, maxWidth: '100%' },
  figure: { marginLeft: 'auto', fontVariant: ['tabular-nums'], textAlign: 'right' },
});

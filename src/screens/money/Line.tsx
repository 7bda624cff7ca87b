import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
import { useLargeText } from '@/components/largeText';
import { Text } from '@/components/Text';
import { space, tone } from '@/components/theme';

interface Props {
  name: string;
  figure: string;
  /** Before the name. */
  mark?: ReactNode;
  /** A sum, not a part of one. */
  sum?: boolean;
  style?: StyleProp<ViewStyle>;
  figureStyle?: TextStyle;
}

/** A line of a bill. */
export function Line({ name, figure, mark, sum = false, style, figureStyle }: Props) {
  const large = useLargeText();
  const variant = sum ? 'title' : undefined;
  return (
    <View style={[styles.line, large && styles.lines, style]}>
      {mark}
      <Text variant={variant} style={large ? styles.whole : styles.name}>
        {name}
      </Text>
      <Text variant={variant} color={tone.title} style={[styles.figure, !large && figureStyle]}>
        {figure}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  name: { flex: 1 },
  // A large figure stands below its name where the line has no room for both.
  lines: { flexWrap: 'wrap', rowGap: 0 },
  whole: { flexGrow: 1, flexShrink: 1 },
  figure: { marginLeft: 'auto', fontVariant: ['tabular-nums'], textAlign: 'right' },
});

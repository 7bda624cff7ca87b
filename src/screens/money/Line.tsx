import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native';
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
  const variant = sum ? 'title' : undefined;
  return (
    <View style={[styles.line, style]}>
      {mark}
      <Text variant={variant} style={styles.name}>
        {name}
      </Text>
      <Text variant={variant} color={tone.title} style={[styles.figure, figureStyle]}>
        {figure}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  name: { flex: 1 },
  figure: { fontVariant: ['tabular-nums'], textAlign: 'right' },
});

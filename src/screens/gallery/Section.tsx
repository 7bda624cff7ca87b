import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { space } from '@/components/theme';

interface Props {
  title: string;
  /** How a screen writes it. */
  usage?: string;
  /** Takes the whole width. */
  wide?: boolean;
  children: ReactNode;
}

export function Section({ title, usage, wide, children }: Props) {
  return (
    <View style={[styles.section, wide && styles.wide]}>
      <View>
        <Text variant="title" role="heading" aria-level={2}>
          {title}
        </Text>
        {usage && <Text variant="caption">{usage}</Text>}
      </View>
      {children}
    </View>
  );
}

interface HeldProps<Value> {
  start: Value;
  children: (value: Value, change: (value: Value) => void) => ReactNode;
}

/** Keeps a control's value, as a form would. */
export function Held<Value>({ start, children }: HeldProps<Value>) {
  const [value, change] = useState(start);
  return children(value, change);
}

const styles = StyleSheet.create({
  section: { gap: space.field, flexBasis: 340, flexGrow: 1, minWidth: 0, maxWidth: '100%' },
  wide: { flexBasis: '100%' },
});

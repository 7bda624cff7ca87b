import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { Text } from '@/components/Text';
import { space } from '@/components/theme';

interface Props {
  title: string;
  /** What stands between the tags, put in by the build. */
  code?: string;
  /** Takes the whole width. */
  wide?: boolean;
  children: ReactNode;
}

export function Section({ title, code, wide, children }: Props) {
  const [isOpen, setOpen] = useState(false);
  return (
    <View style={[styles.section, wide && styles.wide]}>
      <View style={styles.top}>
        <Text variant="title" role="heading" aria-level={2}>
          {title}
        </Text>
        <Button
          look="quiet"
          label={isOpen ? 'Hide code' : 'Code'}
          aria-label={`Code of ${title}`}
          aria-expanded={isOpen}
          onPress={() => setOpen(!isOpen)}
        />
      </View>
      {isOpen && (
        <Text variant="caption" style={styles.code} selectable>
          {code}
        </Text>
      )}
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
  top: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center' },
  code: { fontFamily: 'monospace' },
  wide: { flexBasis: '100%' },
});

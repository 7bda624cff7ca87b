import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';

interface Props {
  title: string;
  text?: string;
  right?: ReactNode;
}

/** Title and text at the top of the sign-in and sign-up screens. */
export function SignInHeading({ title, text, right }: Props) {
  return (
    <View style={styles.words}>
      <View style={styles.row}>
        <Text variant="display" role="heading" style={styles.title}>
          {title}
        </Text>
        {right}
      </View>
      {text && <Text color={themeColors.quiet}>{text}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  words: { gap: spacing.xs },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.s },
  title: { flex: 1 },
});

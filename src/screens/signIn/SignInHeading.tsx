import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/components/Text';
import { spacing, themeColors } from '@/components/theme';
import { useHasLargeText } from '@/components/userTextSize';

interface Props {
  title: string;
  text?: string;
  right?: ReactNode;
}

/** Title and text at the top of the sign-in and sign-up screens. */
export function SignInHeading({ title, text, right }: Props) {
  const largeText = useHasLargeText();
  return (
    <View style={styles.words}>
      <View style={[styles.row, largeText && styles.wrapped]}>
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
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.s,
  },
  wrapped: { flexWrap: 'wrap', marginBottom: spacing.xs },
  title: { flexShrink: 1 },
});

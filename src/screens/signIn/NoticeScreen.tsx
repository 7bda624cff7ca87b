import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { Icon } from '@/components/icons/Icon';
import type { IconName } from '@/components/icons/icons';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { cornerRadius, spacing, themeColors } from '@/components/theme';

export const RoundIcon = ({ icon }: { icon: IconName }) => (
  <View style={styles.medallion}>
    <Icon name={icon} size={48} color={themeColors.action} />
  </View>
);

interface NoticeProps {
  picture: ReactNode;
  title: string;
  /** Lines of text below the title of the screen. */
  text: string[];
  buttonLabel: string;
  onPress: () => unknown;
}

/** Screen with a picture, a message and one button. */
export function NoticeScreen({ picture, title, text, buttonLabel, onPress }: NoticeProps) {
  const { toast, attempt } = useActionRunner();
  const runAction = () => attempt('screens => Notice Exception Error:', async () => onPress());
  return (
    <Screen
      style={styles.page}
      footer={<Button label={buttonLabel} onPress={runAction} />}
      toast={toast}
    >
      {picture}
      <View style={styles.words}>
        <Text variant="display" role="heading" style={styles.centred}>
          {title}
        </Text>
        {text.map((line) => (
          <Text key={line} style={styles.centred}>
            {line}
          </Text>
        ))}
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { alignItems: 'center', justifyContent: 'center' },
  words: { gap: spacing.s, maxWidth: 340 },
  centred: { textAlign: 'center' },
  medallion: {
    width: 104,
    height: 104,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: themeColors.action,
    borderRadius: cornerRadius.full,
    backgroundColor: themeColors.tinted,
  },
});

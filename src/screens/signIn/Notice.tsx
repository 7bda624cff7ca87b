import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/Button';
import { Screen } from '@/components/Screen';
import { Text } from '@/components/Text';
import { space } from '@/components/theme';
import { useAttempt } from './useAttempt';

interface Props {
  picture: ReactNode;
  title: string;
  /** One line each. */
  text: string[];
  buttonLabel: string;
  onPress: () => unknown;
}

/** A screen that says one thing and leads on. */
export function Notice({ picture, title, text, buttonLabel, onPress }: Props) {
  const { toast, attempt } = useAttempt();
  const leadOn = () => attempt('screens => Notice Exception Error:', async () => onPress());
  return (
    <Screen
      style={styles.page}
      footer={<Button label={buttonLabel} onPress={leadOn} />}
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
  words: { gap: space.s, maxWidth: 340 },
  centred: { textAlign: 'center' },
});

import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Mark } from '../fields/Mark';
import { Tap } from '../Tap';
import { Text } from '../Text';
import { size, space, tone } from '../theme';

interface Props {
  text: string;
  caption?: string;
  picture?: ReactNode;
  chosen: boolean;
  multiple?: boolean;
  onPress: () => void;
}

/** One line of a list to choose from. */
export function OptionRow({ text, caption, picture, chosen, multiple = false, onPress }: Props) {
  return (
    <Tap
      role={multiple ? 'checkbox' : 'radio'}
      aria-checked={chosen}
      aria-label={text}
      onPress={onPress}
      style={styles.row}
    >
      {picture}
      <View style={styles.texts}>
        <Text variant="input" color={chosen ? tone.link : tone.title} numberOfLines={2}>
          {text}
        </Text>
        {caption ? <Text variant="caption">{caption}</Text> : null}
      </View>
      <Mark chosen={chosen} multiple={multiple} />
    </Tap>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: size.row,
    paddingVertical: space.s,
    borderBottomWidth: 1,
    borderBottomColor: tone.line,
  },
  texts: { flex: 1 },
});

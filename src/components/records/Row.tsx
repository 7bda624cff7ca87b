import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SelectionMark } from '../fields/SelectionMark';
import { Icon } from '../icons/Icon';
import { Text } from '../Text';
import { Touchable, type TouchableProps } from '../Touchable';
import { useLargeText } from '../textScale';
import { size, space, tone } from '../theme';

interface Props extends Omit<TouchableProps, 'children' | 'onPress' | 'style'> {
  title: string;
  text?: string;
  /** Before the texts: a tile, an ear tag. */
  picture?: ReactNode;
  /** Under the texts: chips. */
  children?: ReactNode;
  /** At the end, before the arrow: a figure, a chip. */
  right?: ReactNode;
  /** Without it the row only tells, and has no arrow. */
  onPress?: () => void;
  /** For a row that is chosen instead of opened; it then ends with a mark. */
  chosen?: boolean;
  /** Chosen beside others. */
  multiple?: boolean;
  /** Its title is struck through. */
  done?: boolean;
  /** Off where something else that can be pressed stands behind the row. */
  arrow?: boolean;
}

/** One record in a list, with a thin line under it. `<Row title={pasture.name} text={animalCount(t, count)} onPress={open} />` */
export function Row({
  title,
  text,
  picture,
  children,
  right,
  onPress,
  chosen,
  multiple = false,
  done = false,
  arrow = true,
  ...tap
}: Props) {
  const choice = chosen !== undefined;
  const large = useLargeText();
  const beside = right && <View style={large && styles.below}>{right}</View>;
  const content = (
    <>
      {picture}
      <View style={styles.texts}>
        <Text
          variant="item"
          color={chosen ? tone.link : done ? tone.quiet : undefined}
          style={done && styles.done}
        >
          {title}
        </Text>
        {text ? <Text variant="caption">{text}</Text> : null}
        {children}
        {large && beside}
      </View>
      {!large && beside}
      {choice && <SelectionMark chosen={chosen} multiple={multiple} />}
      {onPress && !choice && arrow && (
        <Icon name="right" size={large ? 20 : 24} color={tone.quiet} />
      )}
    </>
  );
  const look = [styles.row, large && styles.tight];
  if (!onPress) return <View style={look}>{content}</View>;
  return (
    <Touchable
      role={choice ? (multiple ? 'checkbox' : 'radio') : 'button'}
      aria-checked={chosen}
      onPress={onPress}
      {...tap}
      style={look}
    >
      {content}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: size.row,
    paddingVertical: space.s + 2,
    borderBottomWidth: 1,
    borderBottomColor: tone.line,
  },
  texts: { flex: 1, gap: space.xs },
  // The longest names of activities need every point: "Enregistrement" in letters twice as large.
  tight: { gap: space.s },
  // Large letters need the whole width.
  below: { alignSelf: 'flex-start' },
  done: { textDecorationLine: 'line-through' },
});

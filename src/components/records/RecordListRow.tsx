import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SelectionMark } from '../fields/SelectionMark';
import { Icon } from '../icons/Icon';
import { Text } from '../Text';
import { Touchable, type TouchableProps } from '../Touchable';
import { size, spacing, themeColors } from '../theme';
import { useHasLargeText } from '../userTextSize';

interface Props extends Omit<TouchableProps, 'children' | 'onPress' | 'style'> {
  title: string;
  text?: string;
  /** A picture before the title, such as an icon or an ear tag. */
  picture?: ReactNode;
  /** Chips below the title. */
  children?: ReactNode;
  /** An amount or a chip at the end of the row, before the arrow. */
  right?: ReactNode;
  /** Called when the row is pressed. With this function, the row is a button with an arrow. */
  onPress?: () => void;
  /** Whether the row is selected. Undefined for rows that are opened instead of selected. */
  chosen?: boolean;
  /** True if several rows can be selected, which turns the radio button into a checkbox. */
  multiple?: boolean;
  /** Draws a line through the title, for a completed record. */
  done?: boolean;
  /** Set this to false to hide the arrow, for a row that is followed by another button. */
  arrow?: boolean;
}

/**
 * One record in a list. `<RecordListRow title={pasture.name} text={animalCountText(t, count)}
 * onPress={open} />`
 */
export function RecordListRow({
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
  ...touchableProps
}: Props) {
  const selectable = chosen !== undefined;
  const largeText = useHasLargeText();
  const rightPart = right && <View style={largeText && styles.below}>{right}</View>;
  const content = (
    <>
      {picture}
      <View style={styles.texts}>
        <Text
          variant="item"
          color={chosen ? themeColors.link : done ? themeColors.quiet : undefined}
          style={done && styles.done}
        >
          {title}
        </Text>
        {text ? <Text variant="caption">{text}</Text> : null}
        {children}
        {largeText && rightPart}
      </View>
      {!largeText && rightPart}
      {selectable && <SelectionMark chosen={chosen} multiple={multiple} />}
      {onPress && !selectable && arrow && (
        <Icon name="right" size={largeText ? 20 : 24} color={themeColors.quiet} />
      )}
    </>
  );
  const look = [styles.row, largeText && styles.narrowGap];
  if (!onPress) return <View style={look}>{content}</View>;
  return (
    <Touchable
      role={selectable ? (multiple ? 'checkbox' : 'radio') : 'button'}
      aria-checked={chosen}
      onPress={onPress}
      {...touchableProps}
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
    gap: spacing.m,
    minHeight: size.row,
    paddingVertical: spacing.s + 2,
    borderBottomWidth: 1,
    borderBottomColor: themeColors.line,
  },
  texts: { flex: 1, gap: spacing.xs },
  // A smaller gap between the parts of a row leaves space for long activity names, such as
  // "Enregistrement" at twice the normal text size.
  narrowGap: { gap: spacing.s },
  // If the user has set large text, the amount or chip at the end of a row moves below the title.
  below: { alignSelf: 'flex-start' },
  done: { textDecorationLine: 'line-through' },
});

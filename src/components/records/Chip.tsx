import { Fragment, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/icons';
import { Text } from '../Text';
import { cornerRadius, spacing, themeColors } from '../theme';

interface Props {
  /**
   * One or several texts in the chip. Thin lines separate the texts, and empty texts are skipped.
   */
  text: string | readonly (string | null | undefined | false)[];
  /** A label before the text of the chip, such as "Due" before a date. */
  label?: string;
  icon?: IconName;
  /** Colour of a dot that shows a status. The text has to name the status, too. */
  dot?: string;
  /** A picture before the text, such as an ear tag. */
  picture?: ReactNode;
  background?: string;
  color?: string;
}

/**
 * A short fact about a record. Chips can't be pressed.
 * `<Chip dot={animalStatusColor(id)} text={['Active', 'Pregnant']} />`
 */
export function Chip({
  text,
  label,
  icon,
  dot,
  picture,
  background = themeColors.chip,
  color = themeColors.text,
}: Props) {
  const texts = [text].flat().filter(Boolean);
  return (
    <View style={[styles.chip, { backgroundColor: background }]}>
      {picture}
      {icon && <Icon name={icon} size={16} color={color} />}
      {dot && <View style={[styles.dot, { backgroundColor: dot }]} />}
      <Text variant="label" style={styles.text}>
        {label ? <Text variant="label">{label}</Text> : null}
        {texts.map((part, at) => (
          <Fragment key={String(part)}>
            {(at > 0 || label) && (
              <>
                {'  '}
                <Text variant="label" aria-hidden style={styles.line}>
                  |
                </Text>
                {'  '}
              </>
            )}
            <Text variant="label" color={color}>
              {part}
            </Text>
          </Fragment>
        ))}
      </Text>
    </View>
  );
}

/** Chips side by side, which wrap to further lines. `<ChipList><Chip … /><Chip … /></ChipList>` */
export const ChipList = ({ children }: { children: ReactNode }) => (
  <View style={styles.chips}>{children}</View>
);

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xs + 2 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    maxWidth: '100%',
    gap: spacing.xs + 2,
    paddingHorizontal: spacing.s,
    paddingVertical: 3,
    borderRadius: 14,
  },
  dot: { width: 8, height: 8, borderRadius: cornerRadius.full },
  text: { flexShrink: 1 },
  line: { fontSize: 10, color: themeColors.edge },
});

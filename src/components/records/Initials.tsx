import { Text } from '../Text';
import { size, themeColors } from '../theme';
import { IconBackground } from './IconBackground';

/** Shows the initials of a record that has no picture. `<Initials name="Home Paddock" />` */
export const Initials = ({ name }: { name: string | null | undefined }) => (
  <IconBackground round size={size.touch} aria-hidden>
    <Text variant="item" fixed color={themeColors.link}>
      {(name ?? '')
        .split(/\s+/)
        .slice(0, 2)
        // Some letters consist of two UTF-16 units. Spreading the word into an array doesn't split
        // these letters.
        .map((word) => [...word][0] ?? '')
        .join('')
        .toUpperCase()}
    </Text>
  </IconBackground>
);

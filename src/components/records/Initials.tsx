import { Text } from '../Text';
import { size, tone } from '../theme';
import { Tile } from './Tile';

/** A record without a picture: the first letters of its name. `<Initials name="Home Paddock" />` */
export const Initials = ({ name }: { name: string | null | undefined }) => (
  <Tile round size={size.touch} aria-hidden>
    <Text variant="item" fixed color={tone.link}>
      {(name ?? '')
        .split(/\s+/)
        .slice(0, 2)
        // Whole letters, also where one takes two places.
        .map((word) => [...word][0] ?? '')
        .join('')
        .toUpperCase()}
    </Text>
  </Tile>
);

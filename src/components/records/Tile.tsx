import { StyleSheet, View, type ViewProps } from 'react-native';
import { radius, tone } from '../theme';

interface Props extends ViewProps {
  size?: number;
  /** On cards; in lists and details it has corners. */
  round?: boolean;
  background?: string;
}

/** The ground of an icon or a few letters that stand for something. `<Tile round><Icon name="cow" /></Tile>` */
export const Tile = ({
  size = 40,
  round = false,
  background: backgroundColor = tone.ground,
  ...view
}: Props) => {
  const shape = { width: size, height: size, borderRadius: round ? radius.full : size * 0.28 };
  return <View {...view} style={[styles.tile, shape, { backgroundColor }]} />;
};

const styles = StyleSheet.create({
  tile: { alignItems: 'center', justifyContent: 'center' },
});

import { StyleSheet, View, type ViewProps } from 'react-native';
import { cornerRadius, themeColors } from '../theme';

interface Props extends ViewProps {
  size?: number;
  /**
   * Makes the tile a circle, for use on cards. Other tiles are squares with rounded corners, for
   * use in lists and details.
   */
  round?: boolean;
  background?: string;
}

/**
 * The coloured background of an icon or of initials. `<IconBackground round><Icon name="cow"
 * /></IconBackground>`
 */
export const IconBackground = ({
  size = 40,
  round = false,
  background: backgroundColor = themeColors.ground,
  ...view
}: Props) => {
  const shape = {
    width: size,
    height: size,
    borderRadius: round ? cornerRadius.full : size * 0.28,
  };
  return <View {...view} style={[styles.tile, shape, { backgroundColor }]} />;
};

const styles = StyleSheet.create({
  tile: { alignItems: 'center', justifyContent: 'center' },
});

import { Dimensions, useWindowDimensions } from 'react-native';

/** The shorter side of a phone's screen is below this length in points, its longer side above it. */
const LENGTH_BETWEEN_SIDES = 500;

function isPhoneHeldSideways(windowWidth: number) {
  const { width, height } = Dimensions.get('screen');
  return Math.min(width, height) < LENGTH_BETWEEN_SIDES && windowWidth > LENGTH_BETWEEN_SIDES;
}

/**
 * Returns true on a phone that is held sideways, where lists and forms have little height. The height
 * of the window doesn't count, because the phone's keyboard reduces it in some browsers.
 */
export const useIsPhoneHeldSideways = () => isPhoneHeldSideways(useWindowDimensions().width);

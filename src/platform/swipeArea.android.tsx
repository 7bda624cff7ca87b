import {
  GestureDetector,
  GestureHandlerRootView,
  type PanGestureConfig,
  usePanGesture,
} from 'react-native-gesture-handler';
import type { SwipeArea as Shared } from './swipeArea';

const swipe: PanGestureConfig = {
  activeOffsetX: [-16, 16],
  failOffsetY: [-8, 8],
  cancelsJSResponder: false,
};

/**
 * Android's lists scroll, and end the app's own swipe, as soon as the finger has moved 8 points
 * vertically. The app's JavaScript is too slow to prevent that in a quick swipe that isn't level.
 * Therefore, this native gesture handler stops the lists from scrolling during a horizontal swipe. The
 * app's JavaScript still receives all touch events.
 */
export const SwipeArea: typeof Shared = ({ children }) => {
  const gesture = usePanGesture(swipe);
  return (
    <GestureHandlerRootView>
      <GestureDetector gesture={gesture}>{children}</GestureDetector>
    </GestureHandlerRootView>
  );
};

import { useId } from 'react';
import type { PressableProps } from 'react-native';

interface Tap {
  pageX?: number;
  pageY?: number;
  /** Time in milliseconds, on phones. */
  timestamp?: number;
  /** Time in milliseconds, in browsers. */
  timeStamp?: number;
  /** Only in browsers: "touch" or "mouse". */
  pointerType?: string;
  /** Only in browsers: number of quick clicks at this place, including this one. 0 for a key. */
  detail?: number;
}

/** Longest time in milliseconds between the two taps of a double tap, as on Android. */
const DOUBLE_TAP_MS = 300;
/** Longest distance in points between the two taps of a double tap. */
const DOUBLE_TAP_DISTANCE = 40;

const lastTap = { control: '', x: 0, y: 0, time: 0 };

/** Returns whether a tap is the second one of a double tap whose first one hit another control. */
function isSecondTapElsewhere(
  control: string,
  { pageX: x = 0, pageY: y = 0, timeStamp = 0, timestamp = timeStamp, pointerType, detail }: Tap,
) {
  const isNear =
    // Screen readers press without a position.
    (x !== 0 || y !== 0) && Math.hypot(x - lastTap.x, y - lastTap.y) < DOUBLE_TAP_DISTANCE;
  // Browsers count the clicks of a mouse with the user's own double-click speed. Some browsers don't
  // count touches.
  const isSecond =
    detail === undefined || pointerType === 'touch'
      ? isNear && timestamp - lastTap.time < DOUBLE_TAP_MS
      : detail === 2;
  if (isSecond && control !== lastTap.control) return true;
  Object.assign(lastTap, { control, x, y, time: timestamp });
  return false;
}

/**
 * Returns an `onPress` that ignores the second tap of a double tap if the first one hit another
 * control. The first tap has then opened, closed or moved something, and the user does not mean what
 * is at its place now.
 */
export function useIgnoreSecondTap(onPress: PressableProps['onPress']): PressableProps['onPress'] {
  const control = useId();
  return (
    onPress &&
    ((event) => {
      // In browsers, a pressed key has no `nativeEvent`.
      if (!isSecondTapElsewhere(control, event.nativeEvent ?? {})) onPress(event);
    })
  );
}

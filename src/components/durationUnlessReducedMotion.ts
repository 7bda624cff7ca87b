import { AccessibilityInfo } from 'react-native';

let reduceMotion = false;
const setReduceMotion = (enabled: boolean) => {
  reduceMotion = enabled;
};
AccessibilityInfo.isReduceMotionEnabled().then(setReduceMotion);
AccessibilityInfo.addEventListener('reduceMotionChanged', setReduceMotion);

/**
 * Returns 0 if the user has turned on "Reduce motion" on the device, otherwise the given duration.
 */
export const durationUnlessReducedMotion = (milliseconds: number) =>
  reduceMotion ? 0 : milliseconds;

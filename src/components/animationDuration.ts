import { AccessibilityInfo } from 'react-native';

let reduced = false;
const set = (wanted: boolean) => {
  reduced = wanted;
};
AccessibilityInfo.isReduceMotionEnabled().then(set);
AccessibilityInfo.addEventListener('reduceMotionChanged', set);

/** How long something may move: not at all for people who asked their device for less motion. */
export const animationDuration = (milliseconds: number) => (reduced ? 0 : milliseconds);

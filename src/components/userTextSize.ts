import { useWindowDimensions } from 'react-native';
import { textScale } from '@/platform/textScale';

/** Returns the user's text size as a factor: 1 is normal, 2 is twice as large. */
export const useTextScale = () => useWindowDimensions().fontScale * textScale;

/** Returns true if the user's text is so large that two columns of text don't fit on a phone. */
export const useHasLargeText = () => useTextScale() >= 1.4;

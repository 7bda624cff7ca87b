import { useWindowDimensions } from 'react-native';
import { browserTextScale } from '@/platform/browserTextScale';

/** Returns the user's text size as a factor: 1 is normal, 2 is twice as large. */
export const useTextScale = () => useWindowDimensions().fontScale * browserTextScale;

/** Returns true if the user's text is so large that two columns of text don't fit on a phone. */
export const useHasLargeText = () => useTextScale() >= 1.25;

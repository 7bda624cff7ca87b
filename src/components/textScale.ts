import { useWindowDimensions } from 'react-native';
import { textScale } from '@/platform/textScale';

/** How many times larger than usual people want to read. */
export const useTextScale = () => useWindowDimensions().fontScale * textScale;

/** True where text is so large that two columns of it have no room on a phone. */
export const useLargeText = () => useTextScale() >= 1.4;

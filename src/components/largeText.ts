import { useWindowDimensions } from 'react-native';
import { textScale } from '@/platform/textScale';

/** True where text is so large that two columns of it have no room on a phone. */
export const useLargeText = () => useWindowDimensions().fontScale * textScale >= 1.4;

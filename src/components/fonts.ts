import { useEffect, useState } from 'react';
import { fonts } from '@/platform/fonts';

/** One family in three weights; the keys say Roboto and mean Rubik. */
export const fontFamilies = {
  RobotoRegular: 'Rubik-Regular',
  RobotoMedium: 'Rubik-Medium',
  RobotoBold: 'Rubik-Bold',
} as const;

const { RobotoRegular: regular, RobotoMedium: medium, RobotoBold: bold } = fontFamilies;

let loading: Promise<void> | undefined;

/** After that, letters of the device are better than none. */
const PATIENCE = 3000;

/** True once text can be drawn. A font that fails to load or to arrive does not hold the application back. */
export function useFontsLoaded(): boolean {
  const [ready, setReady] = useState(false);
  useEffect(() => {
    loading ??= fonts.load({ regular, medium, bold });
    const drawn = () => setReady(true);
    const timer = setTimeout(drawn, PATIENCE);
    loading.catch(console.warn).then(drawn);
    return () => clearTimeout(timer);
  }, []);
  return ready;
}

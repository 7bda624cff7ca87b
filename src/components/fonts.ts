import { useEffect, useState } from 'react';
import { fontLoader } from '@/platform/fontLoader';

/**
 * Names of the font files for regular, medium and bold text. The font is Rubik, although the keys
 * contain "Roboto".
 */
export const fontFamilies = {
  RobotoRegular: 'Rubik-Regular',
  RobotoMedium: 'Rubik-Medium',
  RobotoBold: 'Rubik-Bold',
} as const;

const { RobotoRegular: regular, RobotoMedium: medium, RobotoBold: bold } = fontFamilies;

let loading: Promise<void> | undefined;

/** Maximum time to wait for the app's fonts. After that, the app starts with the device's font. */
const MAX_WAIT_MS = 3000;

/**
 * Returns true once the fonts have loaded, have failed to load, or have taken longer than
 * `MAX_WAIT_MS`.
 */
export function useFontsLoaded(): boolean {
  const [ready, setReady] = useState(false);
  useEffect(() => {
    loading ??= fontLoader.load({ regular, medium, bold });
    const stopWaiting = () => setReady(true);
    const timer = setTimeout(stopWaiting, MAX_WAIT_MS);
    loading.catch(console.warn).then(stopWaiting);
    return () => clearTimeout(timer);
  }, []);
  return ready;
}

import type { SplashScreen } from '../../src/platform/splashScreen';

export const splashScreen: SplashScreen = { keepVisible() {}, hide() {} };

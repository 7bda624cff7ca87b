import type { Splash } from '../../src/platform/splash';

export const splash: Splash = { hold() {}, hide() {} };

import { createHash, randomFillSync, randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { log, setup } from '../device/hardware';
import { nativeModule } from './expo';

/** What a build tells the application, but for the back end that this phone reaches. */
function manifest() {
  const made = JSON.parse(readFileSync('dist/phones/manifest.json', 'utf8'));
  const extra = { ...made.extra, ...setup.settings, API_URL: setup.apiUrl };
  return JSON.stringify({ ...made, extra });
}

const anyway = async () => true;

/** Expo's modules of a few lines. */
export const smallModules = {
  ExponentConstants: nativeModule({
    manifest: manifest(),
    executionEnvironment: 'bare',
    statusBarHeight: 47,
    deviceName: 'Phone',
    isHeadless: false,
    systemFonts: [],
  }),
  ExpoAsset: nativeModule({ downloadAsync: async (url: string) => url }),
  ExpoFontLoader: nativeModule({
    loadAsync: async (name: string) => log(`font ${name}`),
    getLoadedFonts: () => [],
  }),
  ExpoCrypto: nativeModule({
    getRandomValues: (into: Uint8Array) => void randomFillSync(into),
    randomUUID: () => randomUUID(),
    digestStringAsync: async (algorithm: string, text: string) =>
      createHash(algorithm.replace('-', '')).update(text).digest('hex'),
  }),
  ExpoCryptoAES: nativeModule({ EncryptionKey: Object, SealedData: Object }),
  ExpoLinking: nativeModule({
    getLinkingURL: () => setup.link ?? null,
    getInitialURL: () => setup.link ?? null,
  }),
  ExpoLocalization: nativeModule({
    getLocales: () => [
      { languageTag: 'en-US', languageCode: 'en', regionCode: 'US', textDirection: 'ltr' },
    ],
    getCalendars: () => [
      { calendar: 'gregory', timeZone: setup.timeZone, uses24hourClock: true, firstWeekday: 1 },
    ],
  }),
  ExpoSplashScreen: nativeModule({
    preventAutoHideAsync: anyway,
    internalPreventAutoHideAsync: anyway,
    internalMaybeHideAsync: anyway,
    setOptions() {},
    hide: () => log('→ the picture of the start goes'),
  }),
};

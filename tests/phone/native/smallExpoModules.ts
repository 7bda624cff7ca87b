import { createHash, randomFillSync, randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { phoneSetup, writeToPhoneLog } from '../device/phoneState';
import { defineNativeModule } from './expoModuleClasses';

/** Returns the build's app configuration with this phone's server and settings. */
function manifest() {
  const manifest = JSON.parse(readFileSync('dist/phones/manifest.json', 'utf8'));
  const extra = { ...manifest.extra, ...phoneSetup.settings, API_URL: phoneSetup.apiUrl };
  return JSON.stringify({ ...manifest, extra });
}

const returnTrue = async () => true;

/** Simulated native modules of Expo that need only a few lines. */
export const smallExpoModules = {
  ExponentConstants: defineNativeModule({
    manifest: manifest(),
    executionEnvironment: 'bare',
    statusBarHeight: 47,
    deviceName: 'Phone',
    isHeadless: false,
    systemFonts: [],
  }),
  ExpoAsset: defineNativeModule({ downloadAsync: async (url: string) => url }),
  ExpoFontLoader: defineNativeModule({
    loadAsync: async (name: string) => writeToPhoneLog(`font ${name}`),
    getLoadedFonts: () => [],
  }),
  ExpoCrypto: defineNativeModule({
    getRandomValues: (into: Uint8Array) => void randomFillSync(into),
    randomUUID: () => randomUUID(),
    digestStringAsync: async (algorithm: string, text: string) =>
      createHash(algorithm.replace('-', '')).update(text).digest('hex'),
  }),
  ExpoCryptoAES: defineNativeModule({ EncryptionKey: Object, SealedData: Object }),
  ExpoLinking: defineNativeModule({
    getLinkingURL: () => phoneSetup.link ?? null,
    getInitialURL: () => phoneSetup.link ?? null,
  }),
  ExpoLocalization: defineNativeModule({
    getLocales: () => [
      { languageTag: 'en-US', languageCode: 'en', regionCode: 'US', textDirection: 'ltr' },
    ],
    getCalendars: () => [
      {
        calendar: 'gregory',
        timeZone: phoneSetup.timeZone,
        uses24hourClock: true,
        firstWeekday: 1,
      },
    ],
  }),
  ExpoSplashScreen: defineNativeModule({
    preventAutoHideAsync: returnTrue,
    internalPreventAutoHideAsync: returnTrue,
    internalMaybeHideAsync: returnTrue,
    setOptions() {},
    hide: () => writeToPhoneLog('→ hides the splash screen'),
  }),
};

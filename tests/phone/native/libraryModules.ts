import { crashReports } from './crashReports';
import { downloadManager } from './downloadManager';

/**
 * Libraries on whose native side nothing depends here: every function is there and does nothing.
 */
const QUIET = [
  'MLRNCameraModule',
  'MLRNGeoJSONSourceModule',
  'MLRNImagesModule',
  'MLRNLogModule',
  'MLRNMapViewModule',
  'MLRNNetworkModule',
  'MLRNOfflineModule',
  'MLRNStaticMapModule',
  'MLRNTransformRequestModule',
  'MLRNVectorSourceModule',
  'OneSignal',
  'PCAppsFlyer',
  'RNAppleAuthModule',
  'RNAppleAuthModuleAndroid',
  'RNAppsFlyer',
  'RNCWebViewModule',
  'RNGestureHandlerModule',
  'RNGoogleSignin',
  'RNSVGRenderableModule',
  'RNSVGSvgViewModule',
];

/** Whoever listens gets something to stop it with. */
const answerTo = (name: string) =>
  /^on[A-Z]/.test(name) ? { remove() {} } : name.startsWith('install') || Promise.resolve();

const quiet = (known: object = {}) =>
  new Proxy(known, {
    get: (_, name) => {
      if (name in known) return Reflect.get(known, name);
      if (name === 'getConstants') return () => ({});
      return () => answerTo(String(name));
    },
  });

export const libraryModules = {
  ...Object.fromEntries(QUIET.map((name) => [name, quiet()])),
  KeyboardController: quiet({
    viewPositionInWindow: async () => ({ x: 0, y: 0, width: 390, height: 700 }),
  }),
  ReactNativeBlobUtil: quiet(downloadManager),
  RNSentry: quiet(crashReports),
};

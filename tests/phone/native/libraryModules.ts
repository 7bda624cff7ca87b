import { getFrameInWindow } from '../device/layout';
import { descendants, rootViews } from '../device/viewTree';
import { crashReports } from './crashReports';
import { downloadManager } from './downloadManager';
import { oneSignal } from './pushNotifications';

/** Native modules that the tests don't need. All of their functions exist and do nothing. */
const NOOP_MODULES = [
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

/**
 * Returns the result of a function that does nothing. Functions such as `onEvent` return a
 * subscription.
 */
const noopResult = (name: string) =>
  /^on[A-Z]/.test(name) ? { remove() {} } : name.startsWith('install') || Promise.resolve();

const withNoops = (members: object = {}) =>
  new Proxy(members, {
    get: (_, name) => {
      if (name in members) return Reflect.get(members, name);
      if (name === 'getConstants') return () => ({});
      return () => noopResult(String(name));
    },
  });

export const libraryModules = {
  ...Object.fromEntries(NOOP_MODULES.map((name) => [name, withNoops()])),
  KeyboardController: withNoops({
    viewPositionInWindow: async (tag: number) => {
      const view = [...descendants(rootViews())].find((one) => one.tag === tag);
      if (!view) throw new Error(`There is no view ${tag}`);
      return getFrameInWindow(view);
    },
  }),
  OneSignal: withNoops(oneSignal),
  ReactNativeBlobUtil: withNoops(downloadManager),
  RNSentry: withNoops(crashReports),
};

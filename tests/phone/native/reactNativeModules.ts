import { readFileSync } from 'node:fs';
import { simulatedFabricRenderer, WINDOW_FRAME } from '../device/fabricRenderer';
import { PIXELS_PER_POINT, scrollOffsets } from '../device/layout';
import { isIos, phoneSetup, reportFault, state, writeToPhoneLog } from '../device/phoneState';
import { descendants, type NativeView, rootViews } from '../device/viewTree';

type Callback<Value> = (value: Value) => void;

const noop = () => {};
const listenerFunctions = { addListener: noop, removeListeners: noop };
const constants = (values: object) => ({ getConstants: () => values });

const { width, height, insets, textScale } = phoneSetup.screen;
const window = { width, height, scale: PIXELS_PER_POINT, fontScale: textScale };
const pixels = {
  ...window,
  width: window.width * window.scale,
  height: window.height * window.scale,
  densityDpi: 160 * window.scale,
};

/** Results of the DOM's `compareDocumentPosition`. */
const [DISCONNECTED, CONTAINS, CONTAINED_BY] = [1, 10, 20];

/** Returns the parent of a view. Touches reach the view's ancestors through it. */
const findParent = (tag: number) =>
  [...descendants(rootViews())].find(({ children }) => children.some((view) => view.tag === tag));

const contains = (view: NativeView, other: NativeView) =>
  [...descendants(findView(view.tag))].some(({ tag }) => tag === other.tag);

const findView = (searched: number) =>
  [...descendants(rootViews())].filter(({ tag }) => tag === searched);

const REACT_NATIVE = 'node_modules/react-native';

const { version } = JSON.parse(readFileSync(`${REACT_NATIVE}/package.json`, 'utf8'));
const [major, minor, patch] = version.split('.').map(Number);

const platform = isIos
  ? { osVersion: '18.0', systemName: 'iOS', forceTouchAvailable: false, interfaceIdiom: 'phone' }
  : { Version: 34, Release: '14', Serial: 'unknown', Fingerprint: '', Model: 'Phone', Brand: 'x' };

const getAppState = () => (state.isInBackground ? 'background' : 'active');

const links = {
  getInitialURL: async () => phoneSetup.link ?? null,
  openURL: async (url: string) => writeToPhoneLog(`→ opens ${url}`),
  canOpenURL: async () => true,
  openSettings: async () => {},
};

const APPROXIMATE_LOCATION = 'android.permission.ACCESS_COARSE_LOCATION';
const EXACT_LOCATION = 'android.permission.ACCESS_FINE_LOCATION';

const grantedPermissions = new Set<string>();

/**
 * Asks the user for a permission. The user never allows access to the exact location. After the
 * approximate one was allowed, Android asks whether the app may use the exact location instead.
 */
function requestPermission(permission: string) {
  if (permission === EXACT_LOCATION && grantedPermissions.has(APPROXIMATE_LOCATION))
    reportFault('Android asks for the exact location, although the user has refused it before');
  const isDenied =
    permission === EXACT_LOCATION ||
    (permission === APPROXIMATE_LOCATION && !state.isLocationAllowed);
  if (isDenied) return 'denied';
  grantedPermissions.add(permission);
  return 'granted';
}

const callbackWithFalse = (callback: Callback<boolean>) => callback(false);
const disabledSettings = (names: string[]) =>
  Object.fromEntries(names.map((name) => [`getCurrent${name}State`, callbackWithFalse]));

const reportException = ({ message, isFatal }: { message: string; isFatal?: boolean }) =>
  reportFault(isFatal ? `the app crashes: ${message}` : message);

/** Reads the default feature flags from React Native's C++ source code. */
function readFeatureFlags() {
  const source = readFileSync(
    `${REACT_NATIVE}/ReactCommon/react/featureflags/ReactNativeFeatureFlagsDefaults.h`,
    'utf8',
  );
  const flags = source.matchAll(/(bool|double) (\w+)\(\) override \{\s*return ([^;]+);/g);
  return Object.fromEntries(
    Array.from(flags, ([, type, name, text = '']) => {
      const value = type === 'bool' ? text === 'true' : Number.parseFloat(text);
      return [name, () => value];
    }),
  );
}

/** Simulated native modules of React Native. */
export const reactNativeModules = {
  PlatformConstants: constants({
    isTesting: false,
    reactNativeVersion: { major, minor, patch, prerelease: null },
    ...platform,
  }),
  DeviceInfo: {
    ...constants({
      Dimensions: {
        window,
        screen: window,
        windowPhysicalPixels: pixels,
        screenPhysicalPixels: pixels,
      },
      isEdgeToEdge: true,
    }),
    ...listenerFunctions,
  },
  SourceCode: constants({ scriptURL: 'file:///data/application.bundle' }),
  AppState: {
    ...constants({ initialAppState: 'active' }),
    getCurrentAppState: (callback: Callback<object>) => callback({ app_state: getAppState() }),
    ...listenerFunctions,
  },
  I18nManager: constants({
    isRTL: false,
    doLeftAndRightSwapInRTL: true,
    localeIdentifier: 'en_US',
  }),
  Appearance: { getColorScheme: () => 'light', setColorScheme: noop, ...listenerFunctions },
  AccessibilityInfo: {
    isReduceMotionEnabled: callbackWithFalse,
    isTouchExplorationEnabled: callbackWithFalse,
    isAccessibilityServiceEnabled: callbackWithFalse,
    isInvertColorsEnabled: callbackWithFalse,
    isHighTextContrastEnabled: callbackWithFalse,
    isGrayscaleEnabled: callbackWithFalse,
    setAccessibilityFocus: noop,
    announceForAccessibility: noop,
    getRecommendedTimeoutMillis: (ms: number, callback: Callback<number>) => callback(ms),
  },
  AccessibilityManager: {
    ...disabledSettings([
      'BoldText',
      'Grayscale',
      'InvertColors',
      'ReduceMotion',
      'ReduceTransparency',
      'VoiceOver',
      'PrefersCrossFadeTransitions',
    ]),
    setAccessibilityContentSizeMultipliers: noop,
    setAccessibilityFocus: noop,
    announceForAccessibility: noop,
    ...listenerFunctions,
  },
  ExceptionsManager: { reportException },
  StatusBarManager: {
    ...constants({ HEIGHT: 24, DEFAULT_BACKGROUND_COLOR: 0 }),
    setColor: noop,
    setTranslucent: noop,
    setStyle: noop,
    setHidden: noop,
    getHeight: (callback: Callback<object>) => callback({ height: insets.top }),
    ...listenerFunctions,
  },
  BlobModule: {
    ...constants({ BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: 'org.example.blobs' }),
    addNetworkingHandler: noop,
    addWebSocketHandler: noop,
    removeWebSocketHandler: noop,
  },
  FileReaderModule: {},
  ImageLoader: { getSize: async () => [100, 100], prefetchImage: async () => true },
  UIManager: {
    ...constants({}),
    getConstantsForViewManager: noop,
    hasViewManagerConfig: callbackWithFalse,
  },
  DeviceEventManager: { invokeDefaultBackPressHandler: () => writeToPhoneLog('→ leaves the app') },
  LinkingManager: { ...links, ...listenerFunctions },
  IntentAndroid: links,
  PermissionsAndroid: {
    checkPermission: async (permission: string) => grantedPermissions.has(permission),
    requestPermission: async (permission: string) => requestPermission(permission),
    requestMultiplePermissions: async (all: string[]) =>
      Object.fromEntries(all.map((permission) => [permission, requestPermission(permission)])),
    shouldShowRequestPermissionRationale: async () => false,
  },
  SoundManager: { playTouchSound: noop },
  Vibration: { vibrate: noop, cancel: noop },
  KeyboardObserver: listenerFunctions,
  NativeReactNativeFeatureFlagsCxx: readFeatureFlags(),
  NativeDOMCxx: {
    linkRootNode: (root: number) => ({ root }),
    getChildNodes: () => [],
    getParentNode: ({ tag }: NativeView) => findParent(tag)?.handle ?? null,
    isConnected: () => true,
    getBoundingClientRect: simulatedFabricRenderer.getBoundingClientRect,
    getScrollPosition({ tag }: NativeView) {
      const { x, y } = scrollOffsets.get(tag) ?? { x: 0, y: 0 };
      return [x, y];
    },
    compareDocumentPosition: (one: NativeView, other: NativeView) =>
      contains(one, other) ? CONTAINED_BY : contains(other, one) ? CONTAINS : DISCONNECTED,
    measure: simulatedFabricRenderer.measure,
    measureInWindow: simulatedFabricRenderer.measureInWindow,
    measureLayout: simulatedFabricRenderer.measureLayout,
    setNativeProps: noop,
  },
  RNSModule: {},
  RNCSafeAreaContext: constants({
    initialWindowMetrics: { insets, frame: WINDOW_FRAME },
  }),
};

import { readFileSync } from 'node:fs';
import { fabric, SAFE_AREA_INSETS, SCREEN_FRAME, VIEW_RECT } from '../device/fabric';
import { isIos, log, reportFault, setup, state } from '../device/phoneState';

type Tell<Value> = (value: Value) => void;

const nothing = () => {};
const listened = { addListener: nothing, removeListeners: nothing };
const constants = (values: object) => ({ getConstants: () => values });

const window = { width: SCREEN_FRAME.width, height: SCREEN_FRAME.height, scale: 3, fontScale: 1 };
const pixels = { ...window, densityDpi: 480 };

const REACT_NATIVE = 'node_modules/react-native';

const { version } = JSON.parse(readFileSync(`${REACT_NATIVE}/package.json`, 'utf8'));
const [major, minor, patch] = version.split('.').map(Number);

const platform = isIos
  ? { osVersion: '18.0', systemName: 'iOS', forceTouchAvailable: false, interfaceIdiom: 'phone' }
  : { Version: 34, Release: '14', Serial: 'unknown', Fingerprint: '', Model: 'Phone', Brand: 'x' };

const links = {
  getInitialURL: async () => setup.link ?? null,
  openURL: async (url: string) => log(`→ opens ${url}`),
  canOpenURL: async () => true,
  openSettings: async () => {},
};

/** Many people tell an application roughly where they are, and no more. */
function answerTo(permission: string) {
  if (permission.endsWith('ACCESS_FINE_LOCATION')) return 'denied';
  return permission.endsWith('LOCATION') && !state.isLocationAllowed ? 'denied' : 'granted';
}

const no = (tell: Tell<boolean>) => tell(false);
const switchedOff = (names: string[]) =>
  Object.fromEntries(names.map((name) => [`getCurrent${name}State`, no]));

const failed = ({ message, isFatal }: { message: string; isFatal?: boolean }) =>
  reportFault(isFatal ? `the application ends: ${message}` : message);

/** React Native's switches as its native side sets them. */
function switches() {
  const source = readFileSync(
    `${REACT_NATIVE}/ReactCommon/react/featureflags/ReactNativeFeatureFlagsDefaults.h`,
    'utf8',
  );
  const found = source.matchAll(/(bool|double) (\w+)\(\) override \{\s*return ([^;]+);/g);
  return Object.fromEntries(
    Array.from(found, ([, type, name, text = '']) => {
      const value = type === 'bool' ? text === 'true' : Number.parseFloat(text);
      return [name, () => value];
    }),
  );
}

/** What React Native itself asks a phone for. */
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
    ...listened,
  },
  SourceCode: constants({ scriptURL: 'file:///data/application.bundle' }),
  AppState: {
    ...constants({ initialAppState: 'active' }),
    getCurrentAppState: (tell: Tell<object>) => tell({ app_state: 'active' }),
    ...listened,
  },
  I18nManager: constants({
    isRTL: false,
    doLeftAndRightSwapInRTL: true,
    localeIdentifier: 'en_US',
  }),
  Appearance: { getColorScheme: () => 'light', setColorScheme: nothing, ...listened },
  AccessibilityInfo: {
    isReduceMotionEnabled: no,
    isTouchExplorationEnabled: no,
    isAccessibilityServiceEnabled: no,
    isInvertColorsEnabled: no,
    isHighTextContrastEnabled: no,
    isGrayscaleEnabled: no,
    setAccessibilityFocus: nothing,
    announceForAccessibility: nothing,
    getRecommendedTimeoutMillis: (ms: number, tell: Tell<number>) => tell(ms),
  },
  AccessibilityManager: {
    ...switchedOff([
      'BoldText',
      'Grayscale',
      'InvertColors',
      'ReduceMotion',
      'ReduceTransparency',
      'VoiceOver',
      'PrefersCrossFadeTransitions',
    ]),
    setAccessibilityContentSizeMultipliers: nothing,
    setAccessibilityFocus: nothing,
    announceForAccessibility: nothing,
    ...listened,
  },
  ExceptionsManager: { reportException: failed },
  StatusBarManager: {
    ...constants({ HEIGHT: 24, DEFAULT_BACKGROUND_COLOR: 0 }),
    setColor: nothing,
    setTranslucent: nothing,
    setStyle: nothing,
    setHidden: nothing,
    getHeight: (tell: Tell<object>) => tell({ height: SAFE_AREA_INSETS.top }),
    ...listened,
  },
  BlobModule: {
    ...constants({ BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: 'org.example.blobs' }),
    addNetworkingHandler: nothing,
    addWebSocketHandler: nothing,
    removeWebSocketHandler: nothing,
  },
  FileReaderModule: {},
  ImageLoader: { getSize: async () => [100, 100], prefetchImage: async () => true },
  UIManager: { ...constants({}), getConstantsForViewManager: nothing, hasViewManagerConfig: no },
  DeviceEventManager: { invokeDefaultBackPressHandler: () => log('→ leaves the application') },
  LinkingManager: { ...links, ...listened },
  IntentAndroid: links,
  PermissionsAndroid: {
    checkPermission: async (one: string) => answerTo(one) === 'granted',
    requestPermission: async (one: string) => answerTo(one),
    requestMultiplePermissions: async (all: string[]) =>
      Object.fromEntries(all.map((one) => [one, answerTo(one)])),
    shouldShowRequestPermissionRationale: async () => false,
  },
  SoundManager: { playTouchSound: nothing },
  Vibration: { vibrate: nothing, cancel: nothing },
  KeyboardObserver: listened,
  NativeReactNativeFeatureFlagsCxx: switches(),
  NativeDOMCxx: {
    linkRootNode: (root: number) => ({ root }),
    getChildNodes: () => [],
    getParentNode: () => null,
    isConnected: () => true,
    getBoundingClientRect: () => VIEW_RECT,
    getScrollPosition: () => [0, 0],
    compareDocumentPosition: () => 0,
    measure: fabric.measure,
    measureInWindow: fabric.measureInWindow,
    measureLayout: fabric.measureLayout,
    setNativeProps: nothing,
  },
  RNSModule: {},
  RNCSafeAreaContext: constants({
    initialWindowMetrics: { insets: SAFE_AREA_INSETS, frame: SCREEN_FRAME },
  }),
};

import { alertModules } from '../native/alerts';
import { animationModules } from '../native/animations';
import { registerCallable } from '../native/events';
import { expo } from '../native/expo';
import { ExpoFetchModule } from '../native/fetch';
import { FileSystem, folders } from '../native/files';
import { RNCAsyncStorage } from '../native/keyValue';
import { libraries } from '../native/libraries';
import { MLRNLocationModule } from '../native/location';
import { ExpoNetwork } from '../native/network';
import { Networking } from '../native/networking';
import { ExponentImagePicker } from '../native/pictures';
import { ExpoSecureStore } from '../native/secureStore';
import { smallModules } from '../native/smallModules';
import { ExpoSQLite } from '../native/sqlite';
import { systemModules } from '../native/system';
import { timeModules, timing } from '../native/timers';
import { fabric } from './fabric';
import { log, reportFault } from './hardware';

/** Of Expo, by the names that their JavaScript asks for. */
const expoModules = {
  ...smallModules,
  ExpoFetchModule,
  ExpoNetwork,
  ExponentImagePicker,
  ExpoSecureStore,
  ExpoSQLite,
  FileSystem,
};

const modules = {
  ...systemModules,
  ...timeModules,
  ...animationModules,
  ...alertModules,
  ...libraries,
  MLRNLocationModule,
  Networking,
  RNCAsyncStorage,
};

/** Many modules are asked for only in case that they are there. */
const offered = <All extends object>(all: All, whose: string) => {
  const missed = new Set<string | symbol>();
  return new Proxy(all, {
    get(_, name) {
      if (!(name in all) && !missed.has(name)) log(`· no stand-in for ${whose} ${String(name)}`);
      missed.add(name);
      return Reflect.get(all, name);
    },
  });
};

const ERROR = 3;
/** A mistake in the code, even where the application outlives it. */
const MISTAKE = /\b(Type|Reference|Range)Error\b/;

const noConstants = () => null;
const nothing = () => {};

/** What the native side of React Native puts into the engine before it runs the application. */
export const nativeSide = {
  ...timing,
  nativeLoggingHook: (text: string, level: number) =>
    level >= ERROR || MISTAKE.test(text) ? reportFault(text) : log(`· ${text}`),
  nativeFabricUIManager: offered(fabric, 'Fabric'),
  nativeModuleProxy: offered(modules, 'the native side'),
  expo: expo(offered(expoModules, 'Expo'), folders),
  RN$Bridgeless: true,
  __nativeComponentRegistry__hasComponent: () => true,
  RN$isRuntimeReady: () => true,
  RN$useAlwaysAvailableJSErrorHandling: false,
  RN$inExceptionHandler: () => false,
  RN$hasHandledFatalException: () => false,
  RN$notifyOfFatalException: nothing,
  RN$registerExceptionListener: nothing,
  RN$handleException(error: Error, isFatal: boolean) {
    reportFault(`${isFatal ? 'the application ends: ' : ''}${error?.stack ?? error}`);
    return true;
  },
  RN$registerCallableModule: registerCallable,
  RN$LegacyInterop_UIManager_getConstants: () => ({}),
  RN$LegacyInterop_UIManager_getConstantsForViewManager: noConstants,
  RN$LegacyInterop_UIManager_getDefaultEventTypes: () => [],
};

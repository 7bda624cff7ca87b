import { alertModules } from '../native/alerts';
import { animationModules } from '../native/animations';
import { RNCAsyncStorage } from '../native/asyncStorage';
import { registerJavaScriptModule } from '../native/callJavaScript';
import { ExpoNetwork } from '../native/connectionState';
import { ExpoFetchModule } from '../native/expoFetch';
import { createExpoGlobal } from '../native/expoModuleClasses';
import { FileSystem, folderUris } from '../native/fileSystem';
import { ExpoImageManipulator, ExponentImagePicker } from '../native/imagePicker';
import { libraryModules } from '../native/libraryModules';
import { MLRNLocationModule } from '../native/location';
import { Networking } from '../native/reactNativeHttp';
import { reactNativeModules } from '../native/reactNativeModules';
import { ExpoSecureStore } from '../native/secureStore';
import { smallExpoModules } from '../native/smallExpoModules';
import { ExpoSQLite } from '../native/sqlite';
import { timerGlobals, timerModules } from '../native/timers';
import { simulatedFabricRenderer } from './fabricRenderer';
import { reportFault, writeToPhoneLog } from './phoneState';

/** Simulated native modules of Expo, by the names that Expo's JavaScript uses. */
const expoModules = {
  ...smallExpoModules,
  ExpoFetchModule,
  ExpoImageManipulator,
  ExpoNetwork,
  ExponentImagePicker,
  ExpoSecureStore,
  ExpoSQLite,
  FileSystem,
};

const modules = {
  ...reactNativeModules,
  ...timerModules,
  ...animationModules,
  ...alertModules,
  ...libraryModules,
  MLRNLocationModule,
  Networking,
  RNCAsyncStorage,
};

/**
 * Logs each property that the app reads but `all` does not contain, such as a native module that
 * the tests don't simulate.
 */
const logMissing = <All extends object>(all: All, owner: string) => {
  const missingNames = new Set<string | symbol>();
  return new Proxy(all, {
    get(_, name) {
      if (!(name in all) && !missingNames.has(name))
        writeToPhoneLog(`· no double for ${owner} ${String(name)}`);
      missingNames.add(name);
      return Reflect.get(all, name);
    },
  });
};

const ERROR = 3;
/** Errors that always mean a bug. They are reported even if they were only logged as warnings. */
const BUG = /\b(Type|Reference|Range)Error\b/;

const noConstants = () => null;
const noop = () => {};

/** The global variables that React Native's native code defines before it runs the app's bundle. */
export const nativeGlobals = {
  ...timerGlobals,
  nativeLoggingHook: (text: string, level: number) =>
    level >= ERROR || BUG.test(text) ? reportFault(text) : writeToPhoneLog(`· ${text}`),
  nativeFabricUIManager: logMissing(simulatedFabricRenderer, 'Fabric'),
  nativeModuleProxy: logMissing(modules, 'the native side'),
  expo: createExpoGlobal(logMissing(expoModules, 'Expo'), folderUris),
  RN$Bridgeless: true,
  __nativeComponentRegistry__hasComponent: () => true,
  RN$isRuntimeReady: () => true,
  RN$useAlwaysAvailableJSErrorHandling: false,
  RN$inExceptionHandler: () => false,
  RN$hasHandledFatalException: () => false,
  RN$notifyOfFatalException: noop,
  RN$registerExceptionListener: noop,
  RN$handleException(error: Error, isFatal: boolean) {
    reportFault(`${isFatal ? 'the app crashes: ' : ''}${error?.stack ?? error}`);
    return true;
  },
  RN$registerCallableModule: registerJavaScriptModule,
  RN$LegacyInterop_UIManager_getConstants: () => ({}),
  RN$LegacyInterop_UIManager_getConstantsForViewManager: noConstants,
  RN$LegacyInterop_UIManager_getDefaultEventTypes: () => [],
};

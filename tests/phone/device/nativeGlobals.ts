import { alertModules } from '../native/alerts';
import { animationModules } from '../native/animations';
import { RNCAsyncStorage } from '../native/asyncStorage';
import { expoGlobal } from '../native/expo';
import { ExpoFetchModule } from '../native/expoFetch';
import { FileSystem, folderUris } from '../native/fileSystem';
import { ExponentImagePicker } from '../native/imagePicker';
import { registerCallable } from '../native/javaScriptCalls';
import { libraryModules } from '../native/libraryModules';
import { MLRNLocationModule } from '../native/location';
import { ExpoNetwork } from '../native/network';
import { Networking } from '../native/reactNativeHttp';
import { reactNativeModules } from '../native/reactNativeModules';
import { ExpoSecureStore } from '../native/secureStore';
import { smallExpoModules } from '../native/smallExpoModules';
import { ExpoSQLite } from '../native/sqlite';
import { timerGlobals, timerModules } from '../native/timers';
import { fabric } from './fabric';
import { log, reportFault } from './phoneState';

/** Of Expo, by the names that their JavaScript asks for. */
const expoModules = {
  ...smallExpoModules,
  ExpoFetchModule,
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
export const nativeGlobals = {
  ...timerGlobals,
  nativeLoggingHook: (text: string, level: number) =>
    level >= ERROR || MISTAKE.test(text) ? reportFault(text) : log(`· ${text}`),
  nativeFabricUIManager: offered(fabric, 'Fabric'),
  nativeModuleProxy: offered(modules, 'the native side'),
  expo: expoGlobal(offered(expoModules, 'Expo'), folderUris),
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

import { isIos, state } from '../device/phoneState';
import { defineNativeModule } from './expoModuleClasses';
import { createPersistentStore } from './persistentStore';
import { NativeError, runAfterRandomDelay } from './runAfterRandomDelay';

const secrets = createPersistentStore('secrets');

/** Runs `work`, or fails like iOS or Android while the secure store is locked. */
const runIfUnlocked = <Result>(work: () => Result) =>
  runAfterRandomDelay(() => {
    if (state.unlocked) return work();
    throw isIos
      ? new NativeError('ERR_KEY_CHAIN', 'User interaction is not allowed.')
      : new NativeError('ERR_SECURE_STORE_DECRYPT', 'Could not decrypt the value');
  });

export const ExpoSecureStore = defineNativeModule({
  getValueWithKeyAsync: (name: string) => runIfUnlocked(() => secrets.get(name)),
  setValueWithKeyAsync: (secret: string, name: string) =>
    runIfUnlocked(() => secrets.set(name, secret)),
  deleteValueWithKeyAsync: (name: string) => runIfUnlocked(() => secrets.remove(name)),
});

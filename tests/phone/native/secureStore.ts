import { isIos, state } from '../device/phoneState';
import { defineNativeModule } from './expoModuleClasses';
import { createPersistentStore } from './persistentStore';
import { NativeError, runAfterRandomDelay } from './runAfterRandomDelay';

const secrets = createPersistentStore('secrets');
/** Names of the secrets that an iPhone can read while it is locked. */
const readableWhileLocked = createPersistentStore('secretsReadableWhileLocked');

const AFTER_FIRST_UNLOCK = 0;

interface Options {
  keychainAccessible?: number;
}

/** Runs `work`, or fails like iOS or Android while this secret is locked. */
const runIfUnlocked = <Result>(name: string, work: () => Result) =>
  runAfterRandomDelay(() => {
    const isReadable = state.unlocked === 'earlier' && readableWhileLocked.get(name);
    if (state.unlocked === true || isReadable) return work();
    throw isIos
      ? new NativeError('ERR_KEY_CHAIN', 'User interaction is not allowed.')
      : new NativeError('ERR_SECURE_STORE_DECRYPT', 'Could not decrypt the value');
  });

export const ExpoSecureStore = defineNativeModule({
  ...(isIos && { AFTER_FIRST_UNLOCK }),
  getValueWithKeyAsync: (name: string) => runIfUnlocked(name, () => secrets.get(name)),
  setValueWithKeyAsync: (secret: string, name: string, { keychainAccessible }: Options) =>
    runIfUnlocked(name, () => {
      secrets.set(name, secret);
      if (isIos && keychainAccessible === AFTER_FIRST_UNLOCK) readableWhileLocked.set(name, 'yes');
    }),
  deleteValueWithKeyAsync: (name: string) =>
    runIfUnlocked(name, () => {
      secrets.remove(name);
      readableWhileLocked.remove(name);
    }),
});

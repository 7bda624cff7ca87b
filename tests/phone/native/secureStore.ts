import { isIos, state } from '../device/phoneState';
import { defineNativeModule } from './expoModuleClasses';
import { createPersistentStore } from './persistentStore';
import { NativeError, runAfterRandomDelay } from './runAfterRandomDelay';

const secrets = createPersistentStore('secrets');
/** Names of the secrets that an iPhone can read while it is locked. */
const readableWhileLocked = createPersistentStore('secretsReadableWhileLocked');

/**
 * Changes that Android has not written to its storage, because the phone is full. `null` is a deleted
 * secret. The app sees these changes until it ends.
 */
const unwritten = new Map<string, string | null>();

/** Writes all changes to the storage of an Android phone. Returns false if the phone is full. */
function commit(): boolean {
  if (state.isFull) return false;
  for (const [name, secret] of unwritten) {
    if (secret === null) secrets.remove(name);
    else secrets.set(name, secret);
  }
  unwritten.clear();
  return true;
}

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
  getValueWithKeyAsync: (name: string) =>
    runIfUnlocked(name, () => (unwritten.has(name) ? unwritten.get(name) : secrets.get(name))),
  setValueWithKeyAsync: (secret: string, name: string, { keychainAccessible }: Options) =>
    runIfUnlocked(name, () => {
      if (isIos) {
        secrets.set(name, secret);
        if (keychainAccessible === AFTER_FIRST_UNLOCK) readableWhileLocked.set(name, 'yes');
        return;
      }
      unwritten.set(name, secret);
      // Like the real module, reports no error if the phone is full.
      commit();
    }),
  deleteValueWithKeyAsync: (name: string) =>
    runIfUnlocked(name, () => {
      if (isIos) {
        secrets.remove(name);
        readableWhileLocked.remove(name);
        return;
      }
      unwritten.set(name, null);
      if (!commit()) throw new NativeError('ERR_DELETE', 'Could not delete the item');
    }),
});

import { isIos, state } from '../device/phoneState';
import { inBackground, NativeError } from './background';
import { defineNativeModule } from './expo';
import { persistentStore } from './persistentStore';

const secrets = persistentStore('secrets');

/** An iPhone that is still locked gives nothing away; Android's key store is busy now and then. */
const guarded = <Result>(work: () => Result) =>
  inBackground(() => {
    if (state.unlocked) return work();
    throw isIos
      ? new NativeError('ERR_KEY_CHAIN', 'User interaction is not allowed.')
      : new NativeError('ERR_SECURE_STORE_DECRYPT', 'Could not decrypt the value');
  });

export const ExpoSecureStore = defineNativeModule({
  getValueWithKeyAsync: (name: string) => guarded(() => secrets.get(name)),
  setValueWithKeyAsync: (secret: string, name: string) => guarded(() => secrets.set(name, secret)),
  deleteValueWithKeyAsync: (name: string) => guarded(() => secrets.remove(name)),
});

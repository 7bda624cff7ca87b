import { AFTER_FIRST_UNLOCK, deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
import type { SecureStore } from './secureStore';

// A push notification can start the app while the iPhone is locked, or the user locks it during a
// sync. By default, the app could then neither read nor store its secrets.
const options = { keychainAccessible: AFTER_FIRST_UNLOCK };

export const secureStore: SecureStore = {
  get: (name) => getItemAsync(name),
  set: (name, secret) => setItemAsync(name, secret, options),
  remove: (name) => deleteItemAsync(name),
};

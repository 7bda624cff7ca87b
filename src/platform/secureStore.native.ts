import { AFTER_FIRST_UNLOCK, deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
import { Platform } from 'react-native';
import type { SecureStore } from './secureStore';

// A push notification can start the app while the iPhone is locked, or the user locks it during a
// sync. By default, the app could then neither read nor store its secrets.
const options = { keychainAccessible: AFTER_FIRST_UNLOCK };

export const secureStore: SecureStore = {
  get: (name) => getItemAsync(name),
  async set(name, secret) {
    await setItemAsync(name, secret, options);
    // On a full Android phone, `setItemAsync` keeps the secret only until the app ends, and reports
    // no error. `deleteItemAsync` writes all secrets again, and reports an error if that fails.
    if (Platform.OS === 'android') await deleteItemAsync('unused');
  },
  remove: (name) => deleteItemAsync(name),
};

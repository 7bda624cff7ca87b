import { deleteItemAsync, getItemAsync, setItemAsync } from 'expo-secure-store';
import type { SecureStore } from './secureStore';

export const secureStore: SecureStore = {
  get: (name) => getItemAsync(name),
  set: (name, secret) => setItemAsync(name, secret),
  remove: (name) => deleteItemAsync(name),
};

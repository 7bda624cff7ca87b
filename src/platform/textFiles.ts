import { keyValueStore } from './keyValueStore';

/**
 * Stores long texts as files in the app's own folder. Browsers store them in the key-value store
 * instead.
 */
export interface TextFiles {
  read(name: string): Promise<string | null>;
  write(name: string, text: string): Promise<void>;
  remove(name: string): Promise<void>;
}

const key = (name: string) => `file:${name}`;

export const textFiles: TextFiles = {
  read: (name) => keyValueStore.get(key(name)),
  write: (name, text) => keyValueStore.set(key(name), text),
  remove: (name) => keyValueStore.remove(key(name)),
};

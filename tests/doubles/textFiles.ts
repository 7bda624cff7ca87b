import type { TextFiles } from '../../src/platform/textFiles';
import { keyValueStore } from './keyValueStore';

export const textFiles: TextFiles = {
  read: (name) => keyValueStore.get(name),
  write: (name, text) => keyValueStore.set(name, text),
  remove: (name) => keyValueStore.remove(name),
};

import type { TextFiles } from '../../src/platform/files';
import { keyValue } from './keyValue';

export const textFiles: TextFiles = {
  read: (name) => keyValue.get(name),
  write: (name, text) => keyValue.set(name, text),
  remove: (name) => keyValue.remove(name),
};

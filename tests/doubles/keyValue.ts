import type { KeyValueStore } from '../../src/platform/keyValue';
import { hardware } from '../hardware';

const store = (map: () => Map<string, string>): KeyValueStore => ({
  get: async (key) => map().get(key) ?? null,
  set: async (key, value) => void map().set(key, value),
  remove: async (key) => void map().delete(key),
});

export const keyValue = store(() => hardware.current.files);
export const secrets = store(() => hardware.current.secrets);

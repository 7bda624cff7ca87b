import type { KeyValueStore } from '../../src/platform/keyValue';
import { hardware } from '../hardware';

const store = (map: () => Map<string, string>): KeyValueStore => ({
  async get(key) {
    await hardware.alive();
    return map().get(key) ?? null;
  },
  async set(key, value) {
    await hardware.alive();
    map().set(key, value);
  },
  async remove(key) {
    await hardware.alive();
    // A test may hand in a map that takes its time.
    await map().delete(key);
  },
});

export const keyValue = store(() => hardware.current.files);
export const secrets = store(() => hardware.current.secrets);

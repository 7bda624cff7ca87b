import type { KeyValueStore } from '../../src/platform/keyValueStore';
import { hardware } from '../helpers/simulatedPhoneHardware';

const store = (name: 'files' | 'secrets'): KeyValueStore => ({
  async get(key) {
    await hardware.stepOrHang();
    hardware.throwIfReadFails(name);
    return hardware.current[name].get(key) ?? null;
  },
  async set(key, value) {
    await hardware.stepOrHang();
    hardware.current[name].set(key, value);
  },
  async remove(key) {
    await hardware.stepOrHang();
    // `await` is needed because a test can replace the map with an asynchronous one.
    await hardware.current[name].delete(key);
  },
});

export const keyValueStore = store('files');
export const secrets = store('secrets');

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
    // A test can replace this `Map` with an object whose functions are asynchronous, so the result
    // of `delete` is awaited.
    await hardware.current[name].delete(key);
  },
});

export const keyValueStore = store('files');
export const secrets = store('secrets');

import { keyValueStore } from '@/platform/keyValueStore';

export const LOCAL_STORAGE_KEYS = { USER_DATA: 'USER_DATA', ONBOARDING: 'ONBOARDING' } as const;

/**
 * Stores a small setting on the device. If this fails, the error is only logged and the setting is
 * lost.
 */
export async function asyncStorage_SaveKey(key: string, value: unknown) {
  try {
    await keyValueStore.set(key, JSON.stringify(value));
  } catch (error) {
    console.log(`Error saving data${error}`);
  }
}

/**
 * Reads a small setting from the device. Returns null if the setting was never stored, and
 * `undefined` if it can't be read.
 */
export async function asyncStorage_GetKey<Value>(key: string): Promise<Value | null | undefined> {
  try {
    const text = await keyValueStore.get(key);
    return text === null ? null : JSON.parse(text);
  } catch (error) {
    console.log(`Error retrieving data${error}`);
    return undefined;
  }
}

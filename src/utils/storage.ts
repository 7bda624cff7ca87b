import { keyValueStore } from '@/platform/keyValueStore';

/** Stores a small setting as JSON. Only logs errors, so a setting that can't be stored is lost. */
export async function asyncStorage_SaveKey(key: string, value: unknown) {
  try {
    await keyValueStore.set(key, JSON.stringify(value));
  } catch (error) {
    console.log(`Error saving data${error}`);
  }
}

/**
 * Returns a stored setting. Returns null if it was never saved, and `undefined` if it can't be
 * read.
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

import { keyValueStore } from '@/platform/keyValueStore';

/**
 * Small settings kept as JSON. A store that fails costs the setting, nothing else: the caller goes
 * on as if it had never been saved.
 */
export async function asyncStorage_SaveKey(key: string, value: unknown) {
  try {
    await keyValueStore.set(key, JSON.stringify(value));
  } catch (error) {
    console.log(`Error saving data${error}`);
  }
}

/** Null when the key was never saved, nothing when it can't be read. */
export async function asyncStorage_GetKey<Value>(key: string): Promise<Value | null | undefined> {
  try {
    const text = await keyValueStore.get(key);
    return text === null ? null : JSON.parse(text);
  } catch (error) {
    console.log(`Error retrieving data${error}`);
    return undefined;
  }
}

import { keyValueStore } from './keyValueStore';
import { randomBytesAsHex } from './randomBytesAsHex';

/**
 * Returns a random id by which one external service, such as analytics, recognizes this
 * installation of the app. Creates the id at the first call and stores it under `key`.
 */
export async function getInstallationId(key: string): Promise<string> {
  const stored = await keyValueStore.get(key);
  if (stored) return stored;
  const id = randomBytesAsHex(16);
  await keyValueStore.set(key, id);
  return id;
}

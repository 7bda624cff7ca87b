import { keyValueStore } from './keyValueStore';
import { randomHex } from './randomHex';

/**
 * Returns a random id that identifies this installation to one service. The id is created at the
 * first call and stored under `key`.
 */
export async function getInstallationId(key: string): Promise<string> {
  const stored = await keyValueStore.get(key);
  if (stored) return stored;
  const id = randomHex(16);
  await keyValueStore.set(key, id);
  return id;
}

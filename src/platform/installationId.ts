import { keyValueStore } from './keyValueStore';
import { randomHex } from './randomHex';

/** Names this installation to one service; made at the first call and kept under the key. */
export async function getInstallationId(key: string): Promise<string> {
  const known = await keyValueStore.get(key);
  if (known) return known;
  const id = randomHex(16);
  await keyValueStore.set(key, id);
  return id;
}

import { keyValue } from './keyValue';
import { randomHex } from './randomHex';

/** Names this installation to one service; made at the first call and kept under the key. */
export async function installationId(key: string): Promise<string> {
  const known = await keyValue.get(key);
  if (known) return known;
  const id = randomHex(16);
  await keyValue.set(key, id);
  return id;
}

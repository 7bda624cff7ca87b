import { keyValue } from './keyValue';
import { randomBytes } from './random';

/** Names this installation to one service; made at the first call and kept under the key. */
export async function installationId(key: string): Promise<string> {
  const known = await keyValue.get(key);
  if (known) return known;
  const id = Array.from(randomBytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('');
  await keyValue.set(key, id);
  return id;
}

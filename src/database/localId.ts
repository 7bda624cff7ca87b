import { randomBytes } from '@/platform/random';

const POOL = 4096;
const HEX = Array.from({ length: 256 }, (_, byte) => byte.toString(16).padStart(2, '0'));
let pool: Uint8Array = new Uint8Array(0);
let used = 0;

/**
 * The id a row gets on this phone. Callers tell it from a server id by whether it reads as a
 * number, so it begins with a letter.
 */
export function newLocalId(): string {
  if (used + 12 > pool.length) {
    pool = randomBytes(POOL);
    used = 0;
  }
  let id = 'r';
  for (const end = used + 12; used < end; used++) id += HEX[pool[used] as number];
  return id;
}

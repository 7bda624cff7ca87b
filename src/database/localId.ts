import { randomBytes } from '@/platform/random';

const POOL = 4096;
const RANDOM = 6;
const HEX = Array.from({ length: 256 }, (_, byte) => byte.toString(16).padStart(2, '0'));
let pool: Uint8Array = new Uint8Array(0);
let used = 0;
let now = 0;
let moment = '';

/** When the row with this local id was made on the phone. */
export const madeAt = (localId: string) => Number.parseInt(localId.slice(1, 13), 16);

/**
 * The id a row gets on this phone. Callers tell it from a server id by whether it reads as a
 * number, so it begins with a letter. The time comes first: rows that are made together then stand
 * together in the index over it, where storing them touches few pages.
 */
export function newLocalId(): string {
  if (used + RANDOM > pool.length) {
    pool = randomBytes(POOL);
    used = 0;
  }
  if (now !== Date.now()) {
    now = Date.now();
    moment = `r${now.toString(16).padStart(12, '0')}`;
  }
  let id = moment;
  for (const end = used + RANDOM; used < end; used++) id += HEX[pool[used] as number];
  return id;
}

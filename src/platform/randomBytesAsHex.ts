import { randomBytes } from './random';

/** Returns random hexadecimal digits: two digits for each of the given number of bytes. */
export const randomBytesAsHex = (bytes: number) =>
  Array.from(randomBytes(bytes), (byte) => byte.toString(16).padStart(2, '0')).join('');

import { getRandomValues } from 'expo-crypto';

/**
 * Returns random bytes that nobody can predict. Expo's function `getRandomBytes` can't be used,
 * because it returns at most 1,024 bytes at once.
 */
export const randomBytes = (length: number): Uint8Array => getRandomValues(new Uint8Array(length));

import { getRandomValues } from 'expo-crypto';

/**
 * Returns secure random bytes. Expo's `getRandomBytes` would reject more than 1,024 bytes at once.
 */
export const randomBytes = (length: number): Uint8Array => getRandomValues(new Uint8Array(length));

import { getRandomValues } from 'expo-crypto';

/** Expo's `getRandomBytes` would refuse more than 1,024 at once. */
export const randomBytes = (length: number): Uint8Array => getRandomValues(new Uint8Array(length));

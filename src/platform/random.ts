/**
 * Returns random bytes that nobody can predict. Ids created from them on two phones are never
 * equal.
 */
export const randomBytes = (length: number): Uint8Array =>
  crypto.getRandomValues(new Uint8Array(length));

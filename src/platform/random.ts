/** Returns secure random bytes, so that ids created on two phones are never equal. */
export const randomBytes = (length: number): Uint8Array =>
  crypto.getRandomValues(new Uint8Array(length));

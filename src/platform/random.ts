/** Unguessable bytes: ids made on two phones must never meet. */
export const randomBytes = (length: number): Uint8Array =>
  crypto.getRandomValues(new Uint8Array(length));

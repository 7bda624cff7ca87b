import { isProduction } from './config';

/** Lets users sign in with their Google or Apple account. */
export interface SocialSignIn {
  /** False if this build has no keys for the sign-in services. */
  isAvailable: boolean;
  /**
   * Returns the token that proves the user's identity to the server. Returns `undefined` if the
   * user cancels, and an empty text if the service does not confirm the identity.
   */
  google(): Promise<string | undefined>;
  apple(): Promise<string | undefined>;
  signOut(): Promise<void>;
}

/**
 * Asks for an email address in place of Google's or Apple's window. The development server accepts
 * the address without proof.
 */
const promptForAddress = (service: string) => async () =>
  window.prompt(`${service} account for this development build:`)?.trim() || undefined;

export const socialSignIn: SocialSignIn = {
  isAvailable: !isProduction,
  google: promptForAddress('Google'),
  apple: promptForAddress('Apple'),
  signOut: async () => {},
};

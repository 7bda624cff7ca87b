import { isProduction } from './config';

/** Lets users sign in with their Google or Apple account. */
export interface SocialSignIn {
  /** False if the app was built without the keys for signing in with Google and Apple. */
  isAvailable: boolean;
  /**
   * Signs the user in with Google or Apple and returns a token that proves the user's identity to
   * the server. Returns `undefined` if the user cancels. If the identity is not confirmed, `google`
   * rejects, and `apple` returns an empty text, which the server then refuses with a message.
   */
  google(): Promise<string | undefined>;
  apple(): Promise<string | undefined>;
  signOut(): Promise<void>;
}

/**
 * In browsers, the app asks for an email address instead of opening Google's or Apple's sign-in
 * window. Only the development server accepts such an address without proof.
 */
const promptForAddress = (service: string) => async () =>
  window.prompt(`${service} account for this development build:`)?.trim() || undefined;

export const socialSignIn: SocialSignIn = {
  isAvailable: !isProduction,
  google: promptForAddress('Google'),
  apple: promptForAddress('Apple'),
  signOut: async () => {},
};

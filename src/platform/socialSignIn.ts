import { isProduction } from './config';

/** Lets people prove who they are with an account that they have elsewhere. */
export interface SocialSignIn {
  /** False where this build has no such service to ask. */
  isAvailable: boolean;
  /**
   * What the back end takes as the proof: nothing when the person left the service's own window,
   * an empty text when the service did not vouch for them after all.
   */
  google(): Promise<string | undefined>;
  apple(): Promise<string | undefined>;
  signOut(): Promise<void>;
}

/** Takes the place of the service's window. The development back end believes the address itself. */
const ask = (service: string) => async () =>
  window.prompt(`${service} account for this development build:`)?.trim() || undefined;

export const socialSignIn: SocialSignIn = {
  isAvailable: !isProduction,
  google: ask('Google'),
  apple: ask('Apple'),
  signOut: async () => {},
};

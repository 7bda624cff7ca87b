import { secureStore } from '@/platform/secureStore';
import { createAsyncQueue } from '@/utils/promises';
import type { TokenPair } from '../apiTypes';

/** The access token and the refresh token of the signed-in user, in memory only. */
export const AccessToken = { token: '', refreshToken: '' };

const STORAGE_KEY = 'token';

/**
 * Changes of the stored sign-in tokens run one after the other. Otherwise a request for new tokens
 * that ends late could sign the user in again after a sign-out.
 */
const queue = createAsyncQueue();

/**
 * Thrown if the sign-in tokens on the device can't be read, even at the second attempt since the
 * start of the app.
 */
export class TokensLostError extends Error {
  name = 'TokensLostError';
}

/**
 * The tokens that are stored on the device. They are older than `AccessToken` if the device was full
 * or locked when the app got new tokens.
 */
let storedTokens: TokenPair | undefined;

/** Stores the sign-in tokens encrypted on the device. */
export const setCredentials = ({ token, refreshToken }: TokenPair) =>
  queue(async () => {
    await secureStore.set(STORAGE_KEY, JSON.stringify({ token, refreshToken }));
    storedTokens = { token, refreshToken };
  });

/**
 * Returns the tokens that the app exchanges for new ones. These are always the stored tokens: if the
 * app renewed newer ones, the server would delete the stored tokens, and the next start of the app
 * would sign the user out.
 */
export async function getTokensToRenew(): Promise<TokenPair> {
  // Storing the current tokens has failed earlier, but may succeed now.
  if (storedTokens?.token !== AccessToken.token)
    await setCredentials(AccessToken).catch(console.warn);
  return storedTokens ?? AccessToken;
}

let hasFailed = false;

/**
 * Returns the sign-in tokens that are stored on the device. If they can't be read, rejects with the
 * original error the first time, because the phone may still be locked, and later with
 * `TokensLostError`.
 */
export async function getCredentials(): Promise<TokenPair | undefined> {
  try {
    const text = await secureStore.get(STORAGE_KEY);
    storedTokens = text ? (JSON.parse(text) as TokenPair) : undefined;
    return storedTokens;
  } catch (cause) {
    if (hasFailed) throw new TokensLostError('The tokens cannot be read', { cause });
    hasFailed = true;
    throw cause;
  }
}

export const resetCredentials = () =>
  queue(async () => {
    await secureStore.remove(STORAGE_KEY);
    storedTokens = undefined;
  });

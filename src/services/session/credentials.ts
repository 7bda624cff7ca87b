import { secureStore } from '@/platform/secureStore';
import { createTaskQueue } from '@/utils/taskQueue';
import type { TokenPair } from '../apiTypes';

const STORAGE_KEY = 'token';

/** Writes run one after the other, so that a late token refresh can't undo a sign-out. */
const queue = createTaskQueue();

/** Thrown if the tokens can't be read for the second time since the app was started. */
export class TokensLost extends Error {
  name = 'TokensLost';
}

/** Stores the tokens in the device's secure store, and nowhere else. */
export const setCredentials = ({ token, refreshToken }: TokenPair) =>
  queue(() => secureStore.set(STORAGE_KEY, JSON.stringify({ token, refreshToken })));

let hasFailed = false;

/**
 * Returns the stored tokens. If they can't be read, rejects with the original error the first time,
 * for example if the phone is still locked, and later with `TokensLost`.
 */
export async function getCredentials(): Promise<TokenPair | undefined> {
  try {
    const text = await secureStore.get(STORAGE_KEY);
    return text ? (JSON.parse(text) as TokenPair) : undefined;
  } catch (cause) {
    if (hasFailed) throw new TokensLost('The tokens cannot be read', { cause });
    hasFailed = true;
    throw cause;
  }
}

export const resetCredentials = () => queue(() => secureStore.remove(STORAGE_KEY));

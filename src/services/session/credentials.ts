import { secureStore } from '@/platform/secureStore';
import { createTaskQueue } from '@/utils/taskQueue';
import type { TokenPair } from '../apiTypes';

const ENTRY = 'token';

/** A refresh that ends late must not undo a sign-out. */
const queue = createTaskQueue();

/** The tokens could not be read for the second time since the application was started. */
export class TokensLost extends Error {
  name = 'TokensLost';
}

/** The only place where the tokens outlive the application. */
export const setCredentials = ({ token, refreshToken }: TokenPair) =>
  queue(() => secureStore.set(ENTRY, JSON.stringify({ token, refreshToken })));

let hasFailed = false;

/** Fails once with the reason, such as a phone that is still locked, and after that with `TokensLost`. */
export async function getCredentials(): Promise<TokenPair | undefined> {
  try {
    const text = await secureStore.get(ENTRY);
    return text ? (JSON.parse(text) as TokenPair) : undefined;
  } catch (cause) {
    if (hasFailed) throw new TokensLost('The tokens cannot be read', { cause });
    hasFailed = true;
    throw cause;
  }
}

export const resetCredentials = () => queue(() => secureStore.remove(ENTRY));

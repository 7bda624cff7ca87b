import { secureStore } from '@/platform/secureStore';
import { inOrder } from '@/utils/inOrder';
import type { TokenPair } from '../records';

const ENTRY = 'token';

/** A refresh that ends late must not undo a sign-out. */
const queue = inOrder();

/** The only place where the tokens outlive the application. */
export const setCredentials = ({ token, refreshToken }: TokenPair) =>
  queue(() => secureStore.set(ENTRY, JSON.stringify({ token, refreshToken })));

export async function getCredentials(): Promise<TokenPair | undefined> {
  const text = await secureStore.get(ENTRY);
  return text ? (JSON.parse(text) as TokenPair) : undefined;
}

export const resetCredentials = () => queue(() => secureStore.remove(ENTRY));

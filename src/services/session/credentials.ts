import { secureStore } from '@/platform/secureStore';
import type { TokenPair } from '../records';

const ENTRY = 'token';

/** The only place where the tokens outlive the application. */
export const setCredentials = ({ token, refreshToken }: TokenPair) =>
  secureStore.set(ENTRY, JSON.stringify({ token, refreshToken }));

export async function getCredentials(): Promise<TokenPair | undefined> {
  const text = await secureStore.get(ENTRY);
  return text ? (JSON.parse(text) as TokenPair) : undefined;
}

export const resetCredentials = () => secureStore.remove(ENTRY);

import { getInitialized, logout } from '@/core/session/session';
import { database } from '@/database/database';
import { isProduction } from '@/platform/config';
import { whenSessionExpires } from '@/services/http/refresh';
import { restoreStore, store } from '@/store/store';

const signOut = () => void store.dispatch(logout()).catch(console.warn);

/**
 * Everything that the first screen needs: the phone's memory, the settings of the last run, and
 * whoever was signed in. Fails when the phone's memory cannot be opened; it can then be tried again.
 */
export async function start(): Promise<void> {
  whenSessionExpires(signOut);
  await Promise.all([database.open(), restoreStore()]);
  await store.dispatch(getInitialized()).catch(console.warn);
}

// For looking inside while developing and in browser journeys; no code of ours reads it.
if (!isProduction) Object.assign(globalThis, { ranch: { store, sql: database.records } });

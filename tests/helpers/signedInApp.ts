import { runInThisContext } from 'node:vm';
import { login } from '@/core/session/signInAndSignUp';
import { database } from '@/database/database';
import { config } from '@/platform/config';
import { store } from '@/store/store';
import { sync } from '@/sync/sync';
import { createSignedInClient, DEMO_OWNER_LOGIN as owner } from '../../backend/apiClientForTests';
import { startBackend } from '../../backend/server';

/**
 * Starts a server with the demo ranch, signs in as the owner and syncs. Used by screen tests that
 * need a real server. Such a test must begin with `jest.mock('axios', () =>
 * jest.requireActual('axios/dist/node/axios.cjs'))` and `jest.mock('@fastify/static', () => ({}))`.
 * Otherwise Jest would load builds of these packages that don't work with a real server.
 */
export async function startServerAndSignIn() {
  Object.defineProperty(globalThis, 'fetch', { value: runInThisContext('fetch'), writable: true });
  const backend = await startBackend({ ranch: 'demo' });
  Object.defineProperty(config, 'API_URL', { value: backend.apiUrl });
  await database.open();
  await store.dispatch(login(owner));
  await sync(store.dispatch, false);
  /** API client of the owner on a second device. */
  const office = await createSignedInClient(backend);
  return { backend, office };
}

/*
 * Compares the app's first sync with plain inserts of the same rows. One sync against a real
 * backend fills the database and a memory of answers; the rows are then read back as input for the
 * inserts. The order matters: the rows must be read before `compare` clears the database.
 */
import axios from 'axios';
import type { SQLiteTable } from 'drizzle-orm/sqlite-core';
import { ITEM_PER_PAGE } from '@/constants/app';
import { login } from '@/core/session/signIn';
import { database } from '@/database/database';
import { tables } from '@/database/schema';
import { tableManager } from '@/database/tableManager';
import { sharedHttpClient } from '@/services/http/client';
import { store } from '@/store/store';
import { pullChanged } from '@/sync/pull';
import { DEMO_OWNER } from '../../backend/client';
import { startBackend } from '../../backend/server';
import { hardware } from '../../tests/hardware';
import { compare } from './compare';
import { plainInserts } from './plainInserts';

const SIZE = { animals: 10_000, activities: 50_000 };

/** Gives every answer a second time without asking: what is left is the phone's own share. */
function remember() {
  const { defaults } = sharedHttpClient;
  const known = new Map<string, object>();
  const ask = axios.getAdapter(defaults.adapter);
  // The body is part of the key only for posts. A request that fails throws before `set`, so
  // errors are not remembered.
  defaults.adapter = async (request) => {
    const { method, url, params, data } = request;
    const name = JSON.stringify([method, url, params, method === 'post' && data]);
    const answer = known.get(name) ?? (await ask(request));
    known.set(name, answer);
    // Returns a copy, because axios writes the parsed data into the object that it gets. The
    // remembered answer stays as received, and repeated loads parse it again.
    return { ...answer, config: request } as never;
  };
}

async function rowsOf(table: SQLiteTable) {
  return [table, await tableManager(table as never).all()] as [SQLiteTable, object[]];
}

export async function syncBenches(): Promise<void> {
  const backend = await startBackend({ ranch: SIZE });
  Object.assign(hardware.current, { apiUrl: backend.apiUrl });
  await database.open();
  await database.clear();
  await store.dispatch(login(DEMO_OWNER));
  // Installed after the login, so that only the answers to later requests are remembered.
  remember();
  const firstLoad = () => pullChanged(store.dispatch);
  await firstLoad();
  const rows = await Promise.all([...tables.values()].map(rowsOf));
  await compare({
    name: `first load of ${SIZE.animals} animals, ${SIZE.activities} activities`,
    prepare: database.clear,
    ours: firstLoad,
    // As it comes: what is interrupted keeps the pages that it has.
    bare: plainInserts(rows, ITEM_PER_PAGE),
    atMost: 3,
  });
  await backend.close();
}

import axios from 'axios';
import type { SQLiteTable } from 'drizzle-orm/sqlite-core';
import { ITEM_PER_PAGE } from '@/constants/appConstants';
import { login } from '@/core/session/signIn';
import { database } from '@/database/database';
import { tables } from '@/database/schema';
import { tableManager } from '@/database/tableManager';
import { sharedHttpClient } from '@/services/http/client';
import { store } from '@/store/store';
import { pullAllChanges } from '@/sync/pull';
import { DEMO_OWNER } from '../../backend/client';
import type { Backend } from '../../backend/server';
import { hardware } from '../../tests/helpers/hardware';
import { compare } from './compare';
import { plainInserts } from './plainInserts';

/** Gives every answer a second time without asking: what is left is the phone's own share. */
function remember() {
  const { defaults } = sharedHttpClient;
  const known = new Map<string, object>();
  const ask = axios.getAdapter(defaults.adapter);
  defaults.adapter = async (request) => {
    const { method, url, params, data } = request;
    const name = JSON.stringify([method, url, params, method === 'post' && data]);
    const answer = known.get(name) ?? (await ask(request));
    known.set(name, answer);
    return { ...answer, config: request } as never;
  };
  return () => {
    defaults.adapter = ask;
  };
}

async function rowsOf(table: SQLiteTable) {
  return [table, await tableManager(table as never).all()] as [SQLiteTable, object[]];
}

/** Leaves the ranch on the phone for the benches that come after it. */
export async function firstLoadBench({ apiUrl }: Backend): Promise<void> {
  Object.assign(hardware.current, { apiUrl });
  await database.open();
  await store.dispatch(login(DEMO_OWNER));
  const forget = remember();
  const firstLoad = () => pullAllChanges(store.dispatch);
  await firstLoad();
  const rows = await Promise.all([...tables.values()].map(rowsOf));
  await compare({
    name: 'first load of 10,000 animals, 50,000 activities',
    prepare: database.clear,
    ours: firstLoad,
    // As it comes: what is interrupted keeps the pages that it has.
    bare: plainInserts(rows, ITEM_PER_PAGE),
    atMost: 3,
  });
  await database.clear();
  await firstLoad();
  forget();
}

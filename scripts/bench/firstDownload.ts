import axios from 'axios';
import type { SQLiteTable } from 'drizzle-orm/sqlite-core';
import { ITEM_PER_PAGE } from '@/constants/sync';
import { login } from '@/core/session/signInAndSignUp';
import { createTableManager } from '@/database/createTableManager';
import { database } from '@/database/database';
import { tables } from '@/database/schema';
import { sharedHttpClient } from '@/services/http/httpClient';
import { store } from '@/store/store';
import { pullAllChanges } from '@/sync/pullAllChanges';
import { DEMO_OWNER_LOGIN } from '../../backend/apiClientForTests';
import type { Backend } from '../../backend/server';
import { hardware } from '../../tests/helpers/simulatedPhoneHardware';
import { compareWithSimplerCode } from './compareWithSimplerCode';
import { createPlainInsert } from './plainInserts';

/**
 * Answers repeated requests to the server from a cache, so that a benchmark measures only the time
 * that the phone needs. Returns a function that removes the cache.
 */
function cacheResponses() {
  const { defaults } = sharedHttpClient;
  const cache = new Map<string, object>();
  const sendRequest = axios.getAdapter(defaults.adapter);
  defaults.adapter = async (request) => {
    const { method, url, params, data } = request;
    const key = JSON.stringify([method, url, params, method === 'post' && data]);
    const response = cache.get(key) ?? (await sendRequest(request));
    cache.set(key, response);
    return { ...response, config: request } as never;
  };
  return () => {
    defaults.adapter = sendRequest;
  };
}

async function rowsOf(table: SQLiteTable) {
  return [table, await createTableManager(table as never).all()] as [SQLiteTable, object[]];
}

/**
 * Measures the first download of a ranch's data. The data stays in the database for the benchmarks
 * that follow.
 */
export async function runFirstDownloadBench({ apiUrl }: Backend): Promise<void> {
  Object.assign(hardware.current, { apiUrl });
  await database.open();
  await store.dispatch(login(DEMO_OWNER_LOGIN));
  const removeCache = cacheResponses();
  const firstLoad = () => pullAllChanges(store.dispatch);
  await firstLoad();
  const rows = await Promise.all([...tables.values()].map(rowsOf));
  await compareWithSimplerCode({
    name: 'first load of 10,000 animals, 50,000 activities',
    prepare: database.clear,
    measured: firstLoad,
    // Stores each page in its own transaction. The app stores up to four pages in one transaction.
    baseline: createPlainInsert(rows, ITEM_PER_PAGE),
    maxRatio: 5,
  });
  await database.clear();
  await firstLoad();
  removeCache();
}

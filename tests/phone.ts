import { DEMO_OWNER as owner } from '../backend/client';
import type { Hardware } from './hardware';
import { newHardware } from './hardware';

export { owner };

/** Modules that keep nothing: reading them anew for every phone would take most of its start. */
const shared = [
  'axios',
  'drizzle-orm',
  'drizzle-orm/sqlite-core',
  'drizzle-orm/sqlite-proxy',
  '@reduxjs/toolkit',
  'react',
  'react-redux',
  '@/localization/en.json',
  '@/localization/en.more.json',
  '@/database/schema',
  ...['activities', 'lists', 'money', 'register', 'schedule', 'session'].map(
    (file) => `@/database/tables/${file}`,
  ),
];
for (const name of shared) {
  const loaded = jest.requireActual(name);
  jest.doMock(name, () => loaded);
}

/** The parts of the application that a test of two phones speaks to. */
function load(hardware: Hardware) {
  const phone = require('./hardware') as typeof import('./hardware');
  phone.hardware.use(hardware);
  return {
    hardware: phone.hardware,
    ...(require('@/database/database') as typeof import('@/database/database')),
    ...(require('@/store/store') as typeof import('@/store/store')),
    ...(require('@/core/session/session') as typeof import('@/core/session/session')),
    ...(require('@/core/session/signIn') as typeof import('@/core/session/signIn')),
    ...(require('@/core/activities/kinds/weaning') as typeof import('@/core/activities/kinds/weaning')),
    ...(require('@/core/activities/catalogue') as typeof import('@/core/activities/catalogue')),
    ...(require('@/core/animals/table') as typeof import('@/core/animals/table')),
    ...(require('@/core/animals/actions') as typeof import('@/core/animals/actions')),
    ...(require('@/core/animals/find') as typeof import('@/core/animals/find')),
    ...(require('@/core/animals/herd') as typeof import('@/core/animals/herd')),
    ...(require('@/core/animals/herdList') as typeof import('@/core/animals/herdList')),
    ...(require('@/core/animals/pedigree') as typeof import('@/core/animals/pedigree')),
    ...(require('@/core/animals/pull') as typeof import('@/core/animals/pull')),
    ...(require('@/core/activities/pull') as typeof import('@/core/activities/pull')),
    ...(require('@/core/lists/table') as typeof import('@/core/lists/table')),
    ...(require('@/core/lists/actions') as typeof import('@/core/lists/actions')),
    ...(require('@/core/lists/values') as typeof import('@/core/lists/values')),
    ...(require('@/core/forms/table') as typeof import('@/core/forms/table')),
    ...(require('@/core/forms/actions') as typeof import('@/core/forms/actions')),
    ...(require('@/core/forms/pull') as typeof import('@/core/forms/pull')),
    ...(require('@/core/finance/table') as typeof import('@/core/finance/table')),
    ...(require('@/core/finance/actions') as typeof import('@/core/finance/actions')),
    ...(require('@/core/finance/records') as typeof import('@/core/finance/records')),
    ...(require('@/core/tasks/table') as typeof import('@/core/tasks/table')),
    ...(require('@/core/tasks/records') as typeof import('@/core/tasks/records')),
    ...(require('@/core/tasks/pull') as typeof import('@/core/tasks/pull')),
    ...(require('@/core/tasks/finish') as typeof import('@/core/tasks/finish')),
    ...(require('@/core/tasks/taskLinks') as typeof import('@/core/tasks/taskLinks')),
    ...(require('@/core/notifications/actions') as typeof import('@/core/notifications/actions')),
    ...(require('@/core/notifications/table') as typeof import('@/core/notifications/table')),
    ...(require('@/core/milk/figures') as typeof import('@/core/milk/figures')),
    ...(require('@/core/milk/cows') as typeof import('@/core/milk/cows')),
    ...(require('@/core/pastures/actions') as typeof import('@/core/pastures/actions')),
    ...(require('@/core/groups/actions') as typeof import('@/core/groups/actions')),
    ...(require('@/core/workers/actions') as typeof import('@/core/workers/actions')),
    ...(require('@/core/preferences/table') as typeof import('@/core/preferences/table')),
    ...(require('@/core/preferences/actions') as typeof import('@/core/preferences/actions')),
    ...(require('@/core/activities/batches') as typeof import('@/core/activities/batches')),
    ...(require('@/services/api') as typeof import('@/services/api')),
    ...(require('@/services/http/client') as typeof import('@/services/http/client')),
    ...(require('@/services/http/refresh') as typeof import('@/services/http/refresh')),
    ...(require('@/services/analytics/track') as typeof import('@/services/analytics/track')),
    ...(require('./doubles/analytics') as typeof import('./doubles/analytics')),
    ...(require('@/sync/sync') as typeof import('@/sync/sync')),
    ...(require('@/sync/push') as typeof import('@/sync/push')),
  };
}

/**
 * Starts the application on a phone of its own: nothing is shared between two of them but the back
 * end. Given the hardware of an earlier start, it goes on where that one was killed.
 */
export async function startPhone(apiUrl: string, hardware = newHardware()) {
  hardware.apiUrl = apiUrl;
  let app: ReturnType<typeof load> | undefined;
  jest.isolateModules(() => {
    app = load(hardware);
  });
  const phone = app as ReturnType<typeof load>;
  await phone.database.open();
  await phone.restoreStore();
  await phone.store.dispatch(phone.getInitialized());
  return phone;
}

export type Phone = Awaited<ReturnType<typeof startPhone>>;

/** Sends and brings, as the application does by itself. */
export const sync = (phone: Phone) => phone.sync(phone.store.dispatch, false);

/** A phone that has never seen anything but the present: it knows what the back end knows. */
export async function freshPhone({ apiUrl }: { apiUrl: string }, { email, password } = owner) {
  const phone = await startPhone(apiUrl);
  await phone.store.dispatch(phone.login({ email, password }));
  await sync(phone);
  return phone;
}

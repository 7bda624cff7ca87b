import { setImmediate } from 'node:timers/promises';
import { AxiosError } from 'axios';
import { DEMO_OWNER as owner } from '../../backend/client';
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
  ...['activities', 'lists', 'finance', 'ranch', 'schedule', 'account'].map(
    (file) => `@/database/tables/${file}`,
  ),
];
for (const name of shared) {
  const loaded = jest.requireActual(name);
  jest.doMock(name, () => loaded);
}

function load(hardware: Hardware) {
  const phone = require('./hardware') as typeof import('./hardware');
  phone.hardware.replace(hardware);
  const application = require('./appExports') as typeof import('./appExports');
  application.sharedHttpClient.interceptors.request.use((request) => {
    if (hardware.connected) return request;
    throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, request);
  });
  return { hardware: phone.hardware, ...application };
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
  await phone.waitForSignOut();
  return phone;
}

export type Phone = Awaited<ReturnType<typeof startPhone>>;

export const signIn = (phone: Phone, { email, password } = owner) =>
  phone.store.dispatch(phone.login({ email, password }));

/** Sends and brings, as the application does by itself; with `toast` as if somebody had asked for it. */
export const sync = (phone: Phone, toast = false) => phone.sync(phone.store.dispatch, toast);

/** What nobody waits for, such as telling analytics, has its end in so many turns, however slow they are. */
export async function waitForBackgroundWork() {
  for (let turn = 0; turn < 500; turn += 1) await setImmediate();
}

/** A phone that has never seen anything but the present: it knows what the back end knows. */
export async function startSyncedPhone({ apiUrl }: { apiUrl: string }, who = owner) {
  const phone = await startPhone(apiUrl);
  await signIn(phone, who);
  await sync(phone);
  return phone;
}

import { readdirSync } from 'node:fs';
import { setImmediate } from 'node:timers/promises';
import { AxiosError } from 'axios';
import { DEMO_OWNER_LOGIN as owner } from '../../backend/apiClientForTests';
import type { Hardware } from './simulatedPhoneHardware';
import { newHardware } from './simulatedPhoneHardware';

export { owner };

/** Modules without state. All simulated phones share one copy, because loading them is slow. */
const statelessModules = [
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
  ...readdirSync('src/database/tables').map(
    (file) => `@/database/tables/${file.replace('.ts', '')}`,
  ),
];
for (const name of statelessModules) {
  const loaded = jest.requireActual(name);
  jest.doMock(name, () => loaded);
}

function load(hardware: Hardware) {
  const phone = require('./simulatedPhoneHardware') as typeof import('./simulatedPhoneHardware');
  phone.hardware.replace(hardware);
  const appModules =
    require('./appFunctionsCalledByTests') as typeof import('./appFunctionsCalledByTests');
  appModules.sharedHttpClient.interceptors.request.use((request) => {
    if (hardware.connected) return request;
    throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, request);
  });
  return { hardware: phone.hardware, ...appModules };
}

/**
 * Starts the app on a simulated phone with its own copy of all modules that have state. To restart
 * the app on the same phone, pass `hardware.current` of the earlier start.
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

/**
 * Syncs the simulated phone with the server. If `toast` is true, the app shows the result in a
 * message, as if the user had pressed "Sync Now".
 */
export const sync = (phone: Phone, toast = false) => phone.sync(phone.store.dispatch, toast);

/** Waits for background work that the app does not await, such as sending analytics events. */
export async function waitForBackgroundWork() {
  for (let turn = 0; turn < 500; turn += 1) await setImmediate();
}

/** Starts the app on a new phone, signs in and syncs. */
export async function startSyncedPhone({ apiUrl }: { apiUrl: string }, credentials = owner) {
  const phone = await startPhone(apiUrl);
  await signIn(phone, credentials);
  await sync(phone);
  return phone;
}

import { rmSync } from 'node:fs';
import { type Backend, type BackendOptions, startBackend } from '../../backend/server';
import type { PhoneSetup } from './device/phoneState';
import { type Phone, type PhoneOptions, startPhone } from './phoneProcess';

const backends: Backend[] = [];
const phones: Phone[] = [];

export async function startTestServer(options?: BackendOptions) {
  const backend = await startBackend(options);
  backends.push(backend);
  return backend;
}

/** Starts the app on a simulated phone that uses this server. The app ends after the test. */
export function openPhone({ apiUrl }: Backend, setup: PhoneOptions) {
  const phone = startPhone({ apiUrl, ...setup });
  phones.push(phone);
  return phone;
}

type OperatingSystem = PhoneSetup['os'];

/** Runs `journey` for Android and iOS in parallel. */
export const runOnAndroidAndIos = <Result>(journey: (os: OperatingSystem) => Promise<Result>) =>
  Promise.all((['android', 'ios'] as const).map(journey));

/** Prints the screen and the log of a phone after a failed test. */
async function printScreenAndLog(phone: Phone) {
  const screenText = await phone.readScreen().catch(String);
  console.error(`${phone.setup.os}\n\nScreen:\n${screenText}\n\nLog:\n${phone.log()}`);
}

afterEach(async () => {
  const all = phones.splice(0);
  if ((globalThis as { hasFailed?: boolean }).hasFailed)
    await Promise.all(all.map(printScreenAndLog));
  // An app that was started again uses the same folder, so all apps end before a folder is removed.
  await Promise.all(all.map((phone) => phone.end()));
  for (const { setup } of all)
    rmSync(setup.folder, { recursive: true, force: true, maxRetries: 20 });
  for (const backend of backends.splice(0)) await backend.close();
  expect(all.flatMap(({ faults }) => faults)).toEqual([]);
});

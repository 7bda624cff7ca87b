import { rmSync } from 'node:fs';
import { type Backend, type BackendOptions, startBackend } from '../../backend/server';
import type { PhoneSetup } from './device/phoneState';
import { type Phone, startPhone } from './phoneProcess';

const backends: Backend[] = [];
const phones: Phone[] = [];

export async function startTestServer(options?: BackendOptions) {
  const backend = await startBackend(options);
  backends.push(backend);
  return backend;
}

/** Starts the application on a phone that reaches this back end. */
export function openPhone(
  { apiUrl }: Backend,
  setup: Pick<PhoneSetup, 'os'> & Partial<PhoneSetup>,
) {
  const phone = startPhone({ apiUrl, ...setup });
  phones.push(phone);
  return phone;
}

type System = PhoneSetup['os'];

/** Both phones at once: each has a process of its own. */
export const onBothPhones = <Result>(journey: (os: System) => Promise<Result>) =>
  Promise.all((['android', 'ios'] as const).map(journey));

/** What somebody who looks into a failed journey asks first. */
async function tellWhatIsSeen(phone: Phone) {
  const seen = await phone.readScreen().catch(String);
  console.error(`${phone.setup.os} shows:\n${seen}\n\nand has written down:\n${phone.log()}`);
}

afterEach(async () => {
  const all = phones.splice(0);
  if ((globalThis as { hasFailed?: boolean }).hasFailed) await Promise.all(all.map(tellWhatIsSeen));
  for (const phone of all) {
    await phone.end();
    rmSync(phone.setup.folder, { recursive: true, force: true, maxRetries: 20 });
  }
  for (const backend of backends.splice(0)) await backend.close();
  expect(all.flatMap(({ faults }) => faults)).toEqual([]);
});

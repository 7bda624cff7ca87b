import type { Hardware } from './hardware';
import { newHardware } from './hardware';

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
    ...(require('@/core/animals/table') as typeof import('@/core/animals/table')),
    ...(require('@/core/activities/batches') as typeof import('@/core/activities/batches')),
    ...(require('@/sync/dataSync') as typeof import('@/sync/dataSync')),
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

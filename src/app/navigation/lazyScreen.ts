import { type ComponentType, lazy } from 'react';
import { network } from '@/platform/network';

type Load = () => Promise<ComponentType>;

const waiting: Load[] = [];

async function connection() {
  let stop = () => {};
  await new Promise<void>((resolve) => {
    stop = network.onChange((connected) => connected && resolve());
  });
  stop();
}

/** A screen's file does not come although there is a connection: another version may be served by now. */
export class ScreenLoadError extends Error {
  name = 'NotFetched';
}

/** What a lost connection has kept from coming is fetched again with the next one. */
async function patiently(load: Load): Promise<ComponentType> {
  try {
    return await load();
  } catch (failure) {
    if (await network.isConnected()) throw new ScreenLoadError(String(failure), { cause: failure });
    await connection();
    return patiently(load);
  }
}

/** A screen that the first one can do without: `later(async () => (await import('…')).Screen)`. */
export function lazyScreen(load: Load) {
  waiting.push(load);
  return lazy(async () => ({ default: await patiently(load) }));
}

/** Between two of them a slow phone answers whoever types. */
const APART_MS = 50;

/** Once the application is in use, a browser fetches them all: the connection may go any moment. */
export const prefetchScreens = () =>
  Promise.allSettled(
    waiting.map(async (load, at) => {
      if (at > 0) await new Promise((resolve) => setTimeout(resolve, at * APART_MS));
      return patiently(load);
    }),
  );

import { type ComponentType, lazy } from 'react';
import { network } from '@/platform/network';

type Load = () => Promise<ComponentType>;

const screenLoaders: Load[] = [];

async function waitForConnection() {
  let stop = () => {};
  await new Promise<void>((resolve) => {
    stop = network.onChange((connected) => connected && resolve());
  });
  stop();
}

/**
 * Thrown if the code of a screen can't be loaded although there is a connection. The server may
 * have a new version, which no longer contains the file.
 */
export class ScreenLoadError extends Error {
  name = 'ScreenLoadError';
}

/** Loads a screen. If there is no connection, waits for it and tries again. */
async function loadWhenOnline(load: Load): Promise<ComponentType> {
  try {
    return await load();
  } catch (error) {
    if (await network.isConnected()) throw new ScreenLoadError(String(error), { cause: error });
    await waitForConnection();
    return loadWhenOnline(load);
  }
}

/**
 * Creates a screen whose code is loaded when it is first opened: `lazyScreen(async () => (await
 * import('…')).Screen)`.
 */
export function lazyScreen(load: Load) {
  screenLoaders.push(load);
  return lazy(async () => ({ default: await loadWhenOnline(load) }));
}

/**
 * Delay between loading two screens, so that a slow phone can react to the user in the meantime.
 */
const PREFETCH_INTERVAL_MS = 50;

/** Loads the code of all screens, so that they can be opened without a connection later. */
export const prefetchScreens = () =>
  Promise.allSettled(
    screenLoaders.map(async (load, index) => {
      if (index > 0)
        await new Promise((resolve) => setTimeout(resolve, index * PREFETCH_INTERVAL_MS));
      return loadWhenOnline(load);
    }),
  );

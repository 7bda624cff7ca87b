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
 * Thrown if the code of a screen can't be loaded although the device has a connection. The server
 * may have a newer version of the app, without the file that this version needs.
 */
export class ScreenLoadError extends Error {
  name = 'ScreenLoadError';
}

/** Loads the code of a screen. If the device has no connection, waits for one and tries again. */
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
 * Pause in milliseconds after loading the code of one screen in the background, so that a slow
 * phone can react to the user.
 */
const PREFETCH_INTERVAL_MS = 50;

/**
 * Loads the code of all screens in the background, so that users can open them without a connection
 * later.
 */
export const prefetchScreens = () =>
  Promise.allSettled(
    screenLoaders.map(async (load, index) => {
      if (index > 0)
        await new Promise((resolve) => setTimeout(resolve, index * PREFETCH_INTERVAL_MS));
      return loadWhenOnline(load);
    }),
  );

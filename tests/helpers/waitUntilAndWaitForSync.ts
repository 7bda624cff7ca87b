/** The built app, running in a browser page or on a simulated phone. */
export interface RunningApp {
  /** Runs `work` inside the app and returns its result. `work` can't use variables of the test. */
  evaluate<Result, Parameter>(
    work: (parameter: Parameter) => Result | Promise<Result>,
    parameter: Parameter,
  ): Promise<Result>;
}

/**
 * Calls `condition` repeatedly until it returns true. Tests use this to wait for changes that no
 * screen shows, such as a stored row.
 */
export async function waitUntil(condition: () => boolean | Promise<boolean>, timeoutMs = 30_000) {
  const end = Date.now() + timeoutMs;
  while (!(await condition())) {
    if (Date.now() > end) throw new Error(`Timed out waiting for ${condition}`);
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
}

/** Waits until a sync has succeeded and no sync is running. */
export const waitForSync = ({ page }: { page: RunningApp }) =>
  waitUntil(
    () =>
      page.evaluate(() => {
        const { ranch } = globalThis as never as {
          ranch: { store: { getState(): { sync: { loading: boolean; lastSyncTime: string } } } };
        };
        const { loading, lastSyncTime } = ranch.store.getState().sync;
        return !loading && lastSyncTime !== '';
      }, null),
    90_000,
  );

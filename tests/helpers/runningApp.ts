/** Somewhere the application runs in, as it is built: a page of a browser, or a phone. */
export interface RunningApp {
  /** Runs a function in there; it sees nothing of what stands around it here. */
  evaluate<Result, Given>(
    work: (given: Given) => Result | Promise<Result>,
    given: Given,
  ): Promise<Result>;
}

/** Waits for what happens behind the screen: a row stored, a request sent. */
export async function waitUntil(holds: () => boolean | Promise<boolean>, patience = 30_000) {
  const end = Date.now() + patience;
  while (!(await holds())) {
    if (Date.now() > end) throw new Error(`Never came true: ${holds}`);
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
}

/** Waits until a sync has succeeded and none runs. */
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

/**
 * Creates a queue that runs asynchronous functions one after the other. If a function fails, the
 * queue continues with the next one.
 */
export function createAsyncQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return <Result>(work: () => Promise<Result>): Promise<Result> => {
    const result = last.then(work);
    last = result.catch(() => {});
    return result;
  };
}

/**
 * Returns a function that never runs `work` twice at the same time: calls made while `work` is
 * running get the result of that run.
 */
export function singleFlight<Arguments extends unknown[], Result>(
  work: (...given: Arguments) => Promise<Result>,
) {
  let running: Promise<Result> | undefined;
  return (...given: Arguments): Promise<Result> => {
    running ??= work(...given).finally(() => {
      running = undefined;
    });
    return running;
  };
}

/**
 * Returns a function that never runs `work` twice at the same time: all calls made while `work` is
 * running share one more run, which starts afterwards. Use this instead of `singleFlight` if `work`
 * must see the data that was stored just before the call.
 */
export function shareNextRun<Result>(work: () => Promise<Result>) {
  const queue = createAsyncQueue();
  let next: Promise<Result> | undefined;
  return (): Promise<Result> => {
    next ??= queue(() => {
      next = undefined;
      return work();
    });
    return next;
  };
}

/**
 * Waits until `work` has ended, but at most for the given time in milliseconds. After that time,
 * `work` continues, but its result is ignored.
 */
export async function waitAtMost(milliseconds: number, work: Promise<unknown>): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeout = new Promise<void>((resolve) => {
    timer = setTimeout(resolve, milliseconds);
  });
  await Promise.race([work, timeout]).finally(() => clearTimeout(timer));
}

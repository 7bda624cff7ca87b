import { createAsyncQueue } from '@/utils/asyncQueue';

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

import { createTaskQueue } from '@/utils/taskQueue';

/** Runs `work` only once at a time: calls made while it is running get the result of that run. */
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
 * Runs `work` only once at a time: calls made while it is running share one more run, which starts
 * afterwards. Use this instead of `singleFlight` if `work` must see what was stored just before the
 * call.
 */
export function shareNextRun<Result>(work: () => Promise<Result>) {
  const queue = createTaskQueue();
  let next: Promise<Result> | undefined;
  return (): Promise<Result> => {
    next ??= queue(() => {
      next = undefined;
      return work();
    });
    return next;
  };
}

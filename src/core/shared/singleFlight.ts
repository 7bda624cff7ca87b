import { createTaskQueue } from '@/utils/taskQueue';

/** Work that must not run twice at once: a second caller gets the result of the running one. */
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
 * The same where the running one may have begun too early to serve: callers get the result of the
 * next run, which all that wait share.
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

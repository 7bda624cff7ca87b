import { setImmediate } from 'node:timers';

/** The error with which a native function fails. The app reads its `code`. */
export class NativeError extends Error {
  constructor(
    readonly code: string,
    message: string,
  ) {
    super(message);
  }
}

/**
 * Upper limit of the random delay before a simulated native function starts, in turns of the event
 * loop.
 */
const MAX_DELAY_TURNS = 3;

/**
 * Runs `work` after a short random delay, like a native function on another thread. Parallel calls
 * therefore run in any order.
 */
export const runAfterRandomDelay = <Result>(
  work: () => Result | Promise<Result>,
): Promise<Result> =>
  new Promise((resolve, reject) => {
    const wait = (turns: number) =>
      turns > 0
        ? setImmediate(wait, turns - 1)
        : Promise.resolve().then(work).then(resolve, reject);
    setImmediate(wait, Math.floor(Math.random() * MAX_DELAY_TURNS));
  });

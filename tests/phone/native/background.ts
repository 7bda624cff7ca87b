import { setImmediate } from 'node:timers';

/** A native function refuses with a code that says why. */
export class NativeError extends Error {
  constructor(
    readonly code: string,
    message: string,
  ) {
    super(message);
  }
}

/** Tasks that lie between a question and the begin of its work, at most. */
const LATEST = 3;

/**
 * Works as the phone's other threads do: later, and what was asked for at the same time is done in
 * any order.
 */
export const inBackground = <Result>(work: () => Result | Promise<Result>): Promise<Result> =>
  new Promise((resolve, reject) => {
    const wait = (tasks: number) =>
      tasks > 0
        ? setImmediate(wait, tasks - 1)
        : Promise.resolve().then(work).then(resolve, reject);
    setImmediate(wait, Math.floor(Math.random() * LATEST));
  });

import { AsyncLocalStorage } from 'node:async_hooks';

const RealDate = Date;
const offset = new AsyncLocalStorage<number>();

class ClockDate extends RealDate {
  constructor(...given: unknown[]) {
    super(...((given.length > 0 ? given : [ClockDate.now()]) as [number]));
  }
  static now() {
    return RealDate.now() + (offset.getStore() ?? 0);
  }
}

/**
 * Calls `work` for a simulated phone whose clock is ahead by the given number of milliseconds. The
 * clocks of the other phones don't change.
 */
export function withClockAhead<Result>(ahead: number, work: () => Result): Result {
  globalThis.Date = ClockDate as DateConstructor;
  return offset.run(ahead, work);
}

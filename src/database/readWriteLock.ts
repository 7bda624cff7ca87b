/**
 * Allows either one writer or any number of readers at a time. Calls run in the order in which they
 * were made, so a read sees every write that was requested before it.
 */
export function createReadWriteLock() {
  let lastWrite: Promise<void> = Promise.resolve();
  let all = lastWrite;
  /** Returns no result, because the lock would otherwise keep all rows that were read in memory. */
  const settled = (work: Promise<unknown>): Promise<void> =>
    work.then(
      () => {},
      () => {},
    );
  return {
    read<Result>(work: () => Promise<Result>): Promise<Result> {
      const running = lastWrite.then(work);
      const finished = settled(running);
      all = all.then(() => finished);
      return running;
    },
    write<Result>(work: () => Promise<Result>): Promise<Result> {
      const running = all.then(work);
      lastWrite = settled(running);
      all = lastWrite;
      return running;
    },
  };
}

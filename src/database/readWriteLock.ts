/**
 * Allows either one writer or any number of readers at a time. Calls run in the order in which they
 * were made, so a read sees every write that was requested before it.
 */
export function createReadWriteLock() {
  let lastWrite: Promise<unknown> = Promise.resolve();
  let all = lastWrite;
  const settled = (work: Promise<unknown>) => work.catch(() => {});
  return {
    read<Result>(work: () => Promise<Result>): Promise<Result> {
      const running = lastWrite.then(work);
      all = Promise.all([all, settled(running)]);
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

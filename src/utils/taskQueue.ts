/**
 * Creates a queue that runs asynchronous functions one after the other, also after one of them has
 * failed.
 */
export function createTaskQueue() {
  let last: Promise<unknown> = Promise.resolve();
  return <Result>(work: () => Promise<Result>): Promise<Result> => {
    const result = last.then(work);
    last = result.catch(() => {});
    return result;
  };
}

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

/** Work that must not run twice at once: who asks while it runs gets the running one's result. */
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

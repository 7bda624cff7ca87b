/**
 * Waits until `work` ends, but at most `milliseconds`. After a timeout, `work` continues and its
 * result is ignored.
 */
export async function waitWithTimeout(milliseconds: number, work: Promise<unknown>): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeout = new Promise<void>((resolve) => {
    timer = setTimeout(resolve, milliseconds);
  });
  await Promise.race([work, timeout]).finally(() => clearTimeout(timer));
}

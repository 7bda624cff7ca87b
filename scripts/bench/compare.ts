/** Our own way of doing something beside the bare statements that do the same. */
interface Comparison {
  name: string;
  /** Puts things back before each run; its time does not count. */
  prepare?(): Promise<unknown>;
  ours(): Promise<unknown>;
  bare(): unknown;
  /** How many times the bare time ours may take. */
  atMost: number;
  /** How many milliseconds ours may take, where somebody waits for it. */
  within?: number;
}

const ROUNDS = 15;

/** Both in turn; the fastest round counts, since other programs can only slow one down. */
export async function compare({ name, prepare, ours, bare, atMost, within }: Comparison) {
  async function time(run: () => unknown): Promise<number> {
    await prepare?.();
    const start = performance.now();
    await run();
    return performance.now() - start;
  }
  let [mine, theirs] = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY];
  for (let round = 0; round < ROUNDS; round++) {
    mine = Math.min(mine, await time(ours));
    theirs = Math.min(theirs, await time(bare));
  }
  const ratio = mine / theirs;
  const kept = ratio <= atMost && mine <= (within ?? Number.POSITIVE_INFINITY);
  const limit = `at most ${atMost}${within ? `, within ${within} ms` : ''}`;
  console.log(
    `${kept ? 'ok  ' : 'SLOW'}  ${name.padEnd(52)} ${ratio.toFixed(2)} times (${limit}): ${mine.toFixed(1)} ms, bare ${theirs.toFixed(1)} ms`,
  );
  if (!kept) process.exitCode = 1;
}

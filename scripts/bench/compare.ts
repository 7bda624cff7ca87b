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

const ROUNDS = 7;

const median = (times: number[]) => times.sort((a, b) => a - b)[times.length >> 1] as number;

/** Both in turn, so that a busy machine slows both. The first round only warms up. */
export async function compare({ name, prepare, ours, bare, atMost, within }: Comparison) {
  const times: Record<'ours' | 'bare', number[]> = { ours: [], bare: [] };
  for (let round = 0; round <= ROUNDS; round++) {
    for (const [way, run] of [
      ['ours', ours],
      ['bare', bare],
    ] as const) {
      await prepare?.();
      const start = performance.now();
      await run();
      if (round > 0) times[way].push(performance.now() - start);
    }
  }
  const [mine, theirs] = [median(times.ours), median(times.bare)];
  const ratio = mine / theirs;
  const kept = ratio <= atMost && mine <= (within ?? Number.POSITIVE_INFINITY);
  const limit = `at most ${atMost}${within ? `, within ${within} ms` : ''}`;
  console.log(
    `${kept ? 'ok  ' : 'SLOW'}  ${name.padEnd(52)} ${ratio.toFixed(2)} times (${limit}): ${mine.toFixed(1)} ms, bare ${theirs.toFixed(1)} ms`,
  );
  if (!kept) process.exitCode = 1;
}

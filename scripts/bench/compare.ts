interface Line {
  name: string;
  /** How many times the bare time ours may take. */
  atMost: number;
  /** How many milliseconds ours may take, where somebody waits for it. */
  within?: number;
}

/** Our own way of doing something beside the bare statements that do the same. */
interface Comparison extends Line {
  rounds?: number;
  /** Puts things back before each run; its time does not count. */
  prepare?(): Promise<unknown>;
  ours(): Promise<unknown>;
  bare(): unknown;
}

const milliseconds = (time: number) => `${time.toFixed(time < 100 ? 1 : 0)} ms`;

export function reportResult({ name, atMost, within }: Line, ours: number, bare: number) {
  const ratio = ours / bare;
  const kept = ratio <= atMost && ours <= (within ?? Number.POSITIVE_INFINITY);
  const limit = `at most ${atMost}${within ? `, within ${within} ms` : ''}`;
  console.log(
    `${kept ? 'ok  ' : 'SLOW'}  ${name.padEnd(56)} ${ratio.toFixed(2)} times (${limit}): ${milliseconds(ours)}, bare ${milliseconds(bare)}`,
  );
  if (!kept) process.exitCode = 1;
}

/** Both in turn; the fastest round counts, since other programs can only slow one down. */
export async function compare({ rounds = 15, prepare, ours, bare, ...line }: Comparison) {
  async function time(run: () => unknown): Promise<number> {
    await prepare?.();
    const start = performance.now();
    await run();
    return performance.now() - start;
  }
  let [mine, theirs] = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY];
  for (let round = 0; round < rounds; round++) {
    mine = Math.min(mine, await time(ours));
    theirs = Math.min(theirs, await time(bare));
  }
  reportResult(line, mine, theirs);
}

interface Limits {
  name: string;
  /** Largest allowed ratio of the measured time to the baseline. */
  maxRatio: number;
  /** Largest allowed time in milliseconds, for actions that users wait for. */
  maxMs?: number;
}

/**
 * Compares a function of the app with a baseline that does the same with less, such as plain SQL
 * statements.
 */
interface Comparison extends Limits {
  rounds?: number;
  /** Runs before each measurement. Its own time is not measured. */
  prepare?(): Promise<unknown>;
  measured(): Promise<unknown>;
  baseline(): unknown;
}

const milliseconds = (time: number) => `${time.toFixed(time < 100 ? 1 : 0)} ms`;

export function reportResult(
  { name, maxRatio, maxMs }: Limits,
  measured: number,
  baseline: number,
) {
  const ratio = measured / baseline;
  const withinLimits = ratio <= maxRatio && measured <= (maxMs ?? Number.POSITIVE_INFINITY);
  const limit = `at most ${maxRatio}${maxMs ? `, within ${maxMs} ms` : ''}`;
  console.log(
    `${withinLimits ? 'ok  ' : 'SLOW'}  ${name.padEnd(56)} ${ratio.toFixed(2)} times (${limit}): ${milliseconds(measured)}, baseline ${milliseconds(baseline)}`,
  );
  if (!withinLimits) process.exitCode = 1;
}

/**
 * Measures both functions alternately. The fastest round of each counts, because other programs can
 * only slow a round down.
 */
export async function compare({ rounds = 15, prepare, measured, baseline, ...limits }: Comparison) {
  async function time(run: () => unknown): Promise<number> {
    await prepare?.();
    const start = performance.now();
    await run();
    return performance.now() - start;
  }
  let [measuredTime, baselineTime] = [Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY];
  for (let round = 0; round < rounds; round++) {
    measuredTime = Math.min(measuredTime, await time(measured));
    baselineTime = Math.min(baselineTime, await time(baseline));
  }
  reportResult(limits, measuredTime, baselineTime);
}

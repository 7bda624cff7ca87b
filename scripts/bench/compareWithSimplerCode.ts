/**
 * The limits are well above the highest measured values, because other programs can make a run up to
 * twice as slow, and computers differ.
 */
interface Limits {
  name: string;
  /**
   * Maximum ratio of the app's time to the time of the baseline. The benchmark fails if the ratio
   * is higher.
   */
  maxRatio: number;
  /**
   * Maximum time in milliseconds, for actions for which users wait. The benchmark fails if the app
   * needs longer.
   */
  maxMs?: number;
}

/**
 * Measures how much longer a function of the app takes than a simpler baseline with the same
 * result, such as plain SQL statements.
 */
interface Comparison extends Limits {
  rounds?: number;
  /** Prepares each measurement. The time for the preparation is not measured. */
  prepare?(): Promise<unknown>;
  measured(): Promise<unknown>;
  baseline(): unknown;
}

const milliseconds = (time: number) => `${time.toFixed(time < 100 ? 1 : 0)} ms`;

export function checkLimitsAndReportResult(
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
 * Measures the app's function and the baseline alternately, and uses the fastest time of each,
 * because other programs on the computer can only make a measurement slower.
 */
export async function compareWithSimplerCode({
  rounds = 15,
  prepare,
  measured,
  baseline,
  ...limits
}: Comparison) {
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
  checkLimitsAndReportResult(limits, measuredTime, baselineTime);
}

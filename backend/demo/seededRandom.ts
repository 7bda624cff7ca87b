/** Random number generator. With the same seed it returns the same sequence of numbers. */
export const createSeededRandom = (seed: number) => {
  let state = seed;
  const next = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  const between = (low: number, high: number) => low + next() * (high - low);
  const whole = (low: number, high: number) => Math.floor(between(low, high + 1));
  return {
    between,
    /** Returns a random whole number from `low` to `high`, both included. */
    whole,
    /** Returns `true` with the given probability. */
    happens: (probability: number) => next() < probability,
    pickOne: <T>(values: readonly T[]) => values[whole(0, values.length - 1)] as T,
    pickSome: <T>(values: readonly T[], count: number) => {
      const remaining = [...values];
      return Array.from(
        { length: Math.min(count, remaining.length) },
        () => remaining.splice(whole(0, remaining.length - 1), 1)[0] as T,
      );
    },
  };
};

export type SeededRandom = ReturnType<typeof createSeededRandom>;

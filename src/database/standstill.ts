/** Tests replace the clock. */
const soon = setTimeout;

interface Write {
  /** None of its statements runs: whoever asks for the database now may well be the write itself. */
  isIdle: boolean;
  failure?: Error;
}
let current: Write | undefined;

/**
 * Everybody waits for the end of a write, so a write may wait for nothing but its own statements. One
 * that asks for the database in another way would wait for itself: it fails at once instead.
 */
export function watchWrite() {
  const write: Write = { isIdle: false };
  let running = 0;
  let looksSoon = false;
  let hasEnded = false;
  let fail: (error: Error) => void = () => {};
  const standstill = new Promise<never>((_, reject) => {
    fail = reject;
  });

  function look() {
    looksSoon = false;
    if (hasEnded || !write.isIdle) return;
    write.failure = new Error('A write can wait for its own statements only: use its writer');
    fail(write.failure);
  }
  function rest() {
    write.isIdle = true;
    // What it does next, it does before the clock's next turn, unless it waits for others.
    if (!looksSoon) soon(look, 0);
    looksSoon = true;
  }

  current = write;
  rest();
  return {
    /** Fails when the write waits for others. */
    standstill,
    async run<Answer>(statement: () => Promise<Answer>): Promise<Answer> {
      if (hasEnded) throw new Error('This write has already ended');
      running += 1;
      write.isIdle = false;
      try {
        return await statement();
      } finally {
        running -= 1;
        if (running === 0) rest();
      }
    },
    end() {
      hasEnded = true;
      current = undefined;
    },
  };
}

/** Remembers who asks; what it gives back fails if that turns out to have been the running write. */
export function notFromWithin(): () => void {
  const around = current?.isIdle ? current : undefined;
  return () => {
    if (around?.failure) throw around.failure;
  };
}

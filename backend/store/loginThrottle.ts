const FREE = 5;
const FIRST_WAIT = 1000;
const LONGEST_WAIT = 5 * 60 * 1000;

/** Slows down who guesses passwords: after five wrong ones each further one doubles the wait. */
export class LoginThrottle {
  private readonly wrong = new Map<string, { count: number; until: number }>();

  /** Seconds until the same one may guess at the same password again. */
  secondsToWait(guess: string) {
    const { until = 0 } = this.wrong.get(guess) ?? {};
    return Math.max(0, Math.ceil((until - Date.now()) / 1000));
  }

  recordAttempt(guess: string, isRight: boolean) {
    if (isRight) return this.wrong.delete(guess);
    const count = (this.wrong.get(guess)?.count ?? 0) + 1;
    const wait = count < FREE ? 0 : Math.min(FIRST_WAIT * 2 ** (count - FREE), LONGEST_WAIT);
    return this.wrong.set(guess, { count, until: Date.now() + wait });
  }
}

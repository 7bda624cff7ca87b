const ATTEMPTS_WITHOUT_WAIT = 5;
const FIRST_WAIT_MS = 1000;
const MAX_WAIT_MS = 5 * 60 * 1000;

/**
 * Makes it slow to guess a password. After five wrong passwords, a user has to wait one second
 * before the next attempt. Each further wrong password doubles the waiting time.
 */
export class LoginThrottle {
  private readonly failures = new Map<string, { count: number; until: number }>();

  /**
   * Returns the number of seconds until the next sign-in attempt is allowed. `key` identifies the
   * device and the user.
   */
  secondsToWait(key: string) {
    const { until = 0 } = this.failures.get(key) ?? {};
    return Math.max(0, Math.ceil((until - Date.now()) / 1000));
  }

  recordAttempt(key: string, isCorrect: boolean) {
    if (isCorrect) return this.failures.delete(key);
    const count = (this.failures.get(key)?.count ?? 0) + 1;
    const doublings = count - ATTEMPTS_WITHOUT_WAIT;
    const wait = doublings < 0 ? 0 : Math.min(FIRST_WAIT_MS * 2 ** doublings, MAX_WAIT_MS);
    return this.failures.set(key, { count, until: Date.now() + wait });
  }
}

import { ExpectedError } from './expectedError';

/** Thrown at start if another tab of the browser has the database open. */
export class DatabaseInUseError extends ExpectedError {
  name = 'DatabaseInUseError';

  /**
   * `released` resolves if the other tab closes the database within ten seconds. Otherwise it
   * rejects.
   */
  constructor(readonly released: Promise<void>) {
    super('Another tab has the database open');
  }
}

import { ErrorWithoutCrashReport } from './errorWithoutCrashReport';

/** Thrown when the app starts while another browser tab has the database open. */
export class DatabaseInUseError extends ErrorWithoutCrashReport {
  name = 'DatabaseInUseError';

  /**
   * Resolves if the other browser tab closes the database within ten seconds. Otherwise rejects.
   */
  constructor(readonly released: Promise<void>) {
    super('Another tab has the database open');
  }
}

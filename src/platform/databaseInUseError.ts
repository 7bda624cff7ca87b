import { ExpectedError } from './expectedError';

/** Another tab of the browser has the database open. */
export class DatabaseInUseError extends ExpectedError {
  name = 'DatabaseInUse';

  /** `freed` comes true should that tab let go soon. */
  constructor(readonly released: Promise<void>) {
    super('Another tab has the database open');
  }
}

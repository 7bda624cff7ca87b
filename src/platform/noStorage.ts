import { ExpectedFailure } from './expectedFailure';

/** The browser keeps no files for this window, as in a private window of Firefox or Safari. */
export class NoStorage extends ExpectedFailure {
  name = 'NoStorage';

  constructor(cause: unknown) {
    super('This window keeps no files', { cause });
  }
}

import { ExpectedError } from './expectedError';

/** The browser keeps no files for this window, as in a private window of Firefox or Safari. */
export class NoStorageError extends ExpectedError {
  name = 'NoStorage';

  constructor(cause: unknown) {
    super('This window keeps no files', { cause });
  }
}

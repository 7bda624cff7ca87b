import { ExpectedError } from './expectedError';

/**
 * Thrown at start if the browser stores no files for this window, as in private windows of Firefox
 * or Safari.
 */
export class NoStorageError extends ExpectedError {
  name = 'NoStorageError';

  constructor(cause: unknown) {
    super('This window keeps no files', { cause });
  }
}

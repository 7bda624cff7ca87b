import { ErrorWithoutCrashReport } from './errorWithoutCrashReport';

/**
 * Thrown when the app starts in a browser window that can't store files, such as a private window
 * of Firefox or Safari.
 */
export class NoBrowserStorageError extends ErrorWithoutCrashReport {
  name = 'NoStorageError';

  constructor(cause: unknown) {
    super('This window keeps no files', { cause });
  }
}

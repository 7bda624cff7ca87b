import { DatabaseInUseError } from './databaseInUseError';
import { NoStorageError } from './noStorageError';

export interface DatabaseFiles {
  /**
   * Opens the database. In a browser, rejects with `DatabaseInUseError` if another tab has it open.
   */
  openExclusively<Database>(open: () => Promise<Database>): Promise<Database>;
  /** SQLite settings (`PRAGMA …`) that are applied to each new connection. */
  pragmas: string[];
}

/** Time to wait for the lock before checking whether another tab holds it. */
const LOCK_WAIT_MS = 1000;

/** Longest time that the previous page in this tab may need to close the database files. */
const RELEASE_TIMEOUT_MS = 10_000;

/**
 * Interval for listing the folder of the database files. In private windows, Chromium deletes all
 * files ten minutes after the folder was last used, and reading or writing open files does not
 * count as use.
 */
const LIST_INTERVAL_MS = 120_000;

const listFolder = async () => {
  const folder = await navigator.storage.getDirectory();
  await folder.keys().next();
};

let lockRequest: Promise<void> | undefined;

/**
 * Locks the database files for this tab until it is closed. Without the lock, two tabs that start
 * at the same time would each create their own files.
 */
const acquireLock = () =>
  new Promise<void>((resolve, reject) => {
    const holdLock = () => {
      resolve();
      setInterval(() => void listFolder().catch(console.warn), LIST_INTERVAL_MS);
      return new Promise(() => {});
    };
    navigator.locks
      .request('database', { signal: AbortSignal.timeout(RELEASE_TIMEOUT_MS) }, holdLock)
      .catch((error) => {
        lockRequest = undefined;
        reject(error);
      });
  });

/**
 * Waits for a second and then returns whether any tab holds the lock. Waiting alone proves nothing,
 * because a busy browser may grant a free lock late.
 */
async function isLockHeld(): Promise<boolean> {
  await new Promise((resolve) => setTimeout(resolve, LOCK_WAIT_MS));
  const { held = [] } = await navigator.locks.query();
  return held.some(({ name }) => name === 'database');
}

async function waitForLock(): Promise<void> {
  lockRequest ??= acquireLock();
  const released = lockRequest;
  if (await Promise.race([released.then(() => false), isLockHeld()]))
    throw new DatabaseInUseError(released);
  return released;
}

async function openExclusively<Database>(open: () => Promise<Database>): Promise<Database> {
  await listFolder().catch((cause) => {
    throw new NoStorageError(cause);
  });
  await waitForLock();
  const deadline = Date.now() + RELEASE_TIMEOUT_MS;
  for (;;) {
    try {
      return await open();
    } catch (error) {
      // Retries after any error, because browsers report files that are still open elsewhere in
      // different ways.
      if (Date.now() > deadline) throw error;
      await new Promise((resolve) => setTimeout(resolve, 20));
    }
  }
}

export const databaseFiles: DatabaseFiles = {
  openExclusively,
  pragmas: [
    // In browsers, SQLite has no shared memory. The write-ahead log then works only with exclusive
    // locking.
    'locking_mode = EXCLUSIVE',
    // Private windows write each page slowly, so larger pages are faster.
    'page_size = 16384',
    'journal_mode = WAL',
    'cache_size = -32768',
  ],
};

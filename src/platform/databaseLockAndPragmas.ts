import { DatabaseInUseError } from './databaseInUseError';
import { NoBrowserStorageError } from './noBrowserStorageError';

export interface DatabaseLockAndPragmas {
  /**
   * Opens the database. In a browser, rejects with `DatabaseInUseError` if another browser tab has
   * the database open.
   */
  openExclusively<Database>(open: () => Promise<Database>): Promise<Database>;
  /** SQLite settings (`PRAGMA …`) that the app applies each time it opens the database. */
  pragmas: string[];
}

/**
 * Time in milliseconds to wait for the lock on the database files, before checking whether another
 * browser tab has locked them.
 */
const LOCK_WAIT_MS = 1000;

/**
 * After a reload, the previous page may need up to this time in milliseconds to close the database
 * files.
 */
const RELEASE_TIMEOUT_MS = 10_000;

/**
 * Time in milliseconds between two accesses to the folder with the database files. In a private
 * browser window, Chromium deletes all files ten minutes after the last access to their folder,
 * even if a file is in use.
 */
const LIST_INTERVAL_MS = 120_000;

const listFolder = async () => {
  const folder = await navigator.storage.getDirectory();
  await folder.keys().next();
};

/** Number of files in the folder of expo-sqlite, which stores the database and its logs in them. */
const FILE_COUNT = 6;

/**
 * Creates the files in which expo-sqlite stores the database. It would create them itself, but only
 * in an empty folder: if the page were reloaded meanwhile, the missing files would never be created,
 * and the database could not be opened any more.
 */
async function createMissingFiles() {
  const root = await navigator.storage.getDirectory();
  const folder = await root.getDirectoryHandle('expo-sqlite', { create: true });
  let count = 0;
  for await (const _ of folder.keys()) count += 1;
  for (; count < FILE_COUNT; count += 1)
    await folder.getFileHandle(crypto.randomUUID(), { create: true });
}

let lockRequest: Promise<void> | undefined;

/**
 * Locks the database files for this browser tab until the tab is closed. Without the lock, two tabs
 * that start at the same time would each create a database.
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
 * Returns whether any browser tab has locked the database files. Waits for a second first, because
 * a busy browser may take that long to lock files that no other tab uses.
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
    throw new NoBrowserStorageError(cause);
  });
  await waitForLock();
  await createMissingFiles();
  const deadline = Date.now() + RELEASE_TIMEOUT_MS;
  for (;;) {
    try {
      return await open();
    } catch (error) {
      // Tries to open the database files again after any error, because each browser reports files
      // that are still in use with a different error.
      if (Date.now() > deadline) throw error;
      await new Promise((resolve) => setTimeout(resolve, 20));
    }
  }
}

export const databaseLockAndPragmas: DatabaseLockAndPragmas = {
  openExclusively,
  pragmas: [
    // SQLite can't share memory between connections in a browser. Its write-ahead log then needs
    // exclusive access to the database files.
    'locking_mode = EXCLUSIVE',
    // Private browser windows need a long time to write each page of the database, so fewer and
    // larger pages are faster.
    'page_size = 16384',
    'journal_mode = WAL',
    'cache_size = -32768',
  ],
};

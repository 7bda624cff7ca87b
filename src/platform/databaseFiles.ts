import { DatabaseInUseError } from './databaseInUseError';
import { NoStorageError } from './noStorageError';

export interface DatabaseFiles {
  /** Opens the database once its files are ours. */
  openExclusively<Database>(open: () => Promise<Database>): Promise<Database>;
  /** How SQLite is to keep them, told to each connection before anything else. */
  pragmas: string[];
}

/** Nobody who has two tabs open looks at an empty one for longer. */
const PATIENCE = 1000;

/** On a busy device the page that stood in this tab before, and its worker after it, let go late. */
const RELEASE = 10_000;

/**
 * In a private window Chromium deletes all files ten minutes after the folder was last used. Reading and
 * writing open files does not count as use.
 */
const LIST_EVERY = 120_000;

const listFolder = async () => {
  const folder = await navigator.storage.getDirectory();
  await folder.keys().next();
};

let claim: Promise<void> | undefined;

/**
 * A browser gives the files to one tab until that one is closed. Left to themselves, two tabs that
 * begin at once would each make files of their own.
 */
const ours = () =>
  new Promise<void>((resolve, reject) => {
    const keep = () => {
      resolve();
      setInterval(() => void listFolder().catch(console.warn), LIST_EVERY);
      return new Promise(() => {});
    };
    navigator.locks
      .request('database', { signal: AbortSignal.timeout(RELEASE) }, keep)
      .catch((failure) => {
        claim = undefined;
        reject(failure);
      });
  });

/** A browser that has much to do may answer late although nobody has the files. */
async function othersHave(): Promise<boolean> {
  await new Promise((resolve) => setTimeout(resolve, PATIENCE));
  const { held = [] } = await navigator.locks.query();
  return held.some(({ name }) => name === 'database');
}

async function claimFiles(): Promise<void> {
  claim ??= ours();
  const freed = claim;
  if (await Promise.race([freed.then(() => false), othersHave()]))
    throw new DatabaseInUseError(freed);
  return freed;
}

async function claimed<Database>(open: () => Promise<Database>): Promise<Database> {
  await listFolder().catch((cause) => {
    throw new NoStorageError(cause);
  });
  await claimFiles();
  const end = Date.now() + RELEASE;
  for (;;) {
    try {
      return await open();
    } catch (error) {
      // Browsers have no common error for files that are still open elsewhere.
      if (Date.now() > end) throw error;
      await new Promise((resolve) => setTimeout(resolve, 20));
    }
  }
}

export const databaseFiles: DatabaseFiles = {
  openExclusively: claimed,
  pragmas: [
    // Without it there is no write-ahead log in a browser, where memory can't be shared.
    'locking_mode = EXCLUSIVE',
    // A private window pays dearly for each page that it writes.
    'page_size = 16384',
    'journal_mode = WAL',
    'cache_size = -32768',
  ],
};

import { DatabaseInUse } from './databaseInUse';

export interface DatabaseFiles {
  /** Opens the database once its files are ours. */
  claimed<Database>(open: () => Promise<Database>): Promise<Database>;
  /** How SQLite is to keep them, told to each connection before anything else. */
  settings: string[];
}

/** Time for the page that stood in this tab before to let go. */
const PATIENCE = 1000;

let isOurs = false;

/**
 * A browser gives the files to one tab until that one is closed. Left to themselves, two tabs that
 * begin at once would each make files of their own.
 */
async function claim(): Promise<void> {
  if (isOurs) return;
  await new Promise<void>((resolve, reject) => {
    const keep = () => {
      isOurs = true;
      resolve();
      return new Promise(() => {});
    };
    navigator.locks
      .request('database', { signal: AbortSignal.timeout(PATIENCE) }, keep)
      .catch(() => reject(new DatabaseInUse('Another tab has the database open')));
  });
}

/** The worker of the page before ends after the page and its claim: soon, or on a busy device later. */
const RELEASE = 10_000;
const stillHeld = (error: unknown) => String(error).includes('another open Access Handle');

async function claimed<Database>(open: () => Promise<Database>): Promise<Database> {
  await claim();
  const end = Date.now() + RELEASE;
  for (;;) {
    try {
      return await open();
    } catch (error) {
      if (!stillHeld(error) || Date.now() > end) throw error;
      await new Promise((resolve) => setTimeout(resolve, 20));
    }
  }
}

export const databaseFiles: DatabaseFiles = {
  claimed,
  settings: [
    // Without it there is no write-ahead log in a browser, where memory can't be shared.
    'locking_mode = EXCLUSIVE',
    // A private window pays dearly for each page that it writes.
    'page_size = 16384',
    'journal_mode = WAL',
    'cache_size = -32768',
  ],
};

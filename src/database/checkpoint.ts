import type { SqliteConnection } from '@/platform/sqlite';

/** In pages, as SQLite would have it by itself. */
const LONG = 1000;

/**
 * SQLite writes to a log first, whose pages have to move into the file from time to time. It would do so
 * at the end of a write; in a browser whose disk is full, that write would be said to have failed
 * although it is stored. So it is done between writes, where it can wait.
 */
export async function checkpointWal({ rows, exec }: SqliteConnection): Promise<void> {
  const [state] = await rows('PRAGMA wal_checkpoint(NOOP)');
  if (Number(state?.[1]) >= LONG) await exec('PRAGMA wal_checkpoint');
}

import type { SqliteConnection } from '@/platform/sqlite';

type Statements = Pick<SqliteConnection, 'exec' | 'rows'>;

/**
 * Deleted rows stay readable in the database files until VACUUM, which can't run in a transaction.
 * So the transaction that deletes the rows sets `application_id` in the header of the file, as a
 * note that VACUUM must still run.
 */
export const markForVacuum = ({ exec }: Statements) => exec('PRAGMA application_id = 1');

export async function vacuumIfMarked({ exec, rows }: Statements): Promise<void> {
  const [[isMarked] = []] = await rows('PRAGMA application_id');
  if (!isMarked) return;
  await exec('VACUUM');
  await exec('PRAGMA wal_checkpoint(TRUNCATE)');
  await exec('PRAGMA application_id = 0');
}

/**
 * When the write-ahead log has this number of pages, it is copied into the database file. SQLite's
 * default is the same.
 */
const MAX_WAL_PAGES = 1000;

/**
 * Copies the write-ahead log into the database file if the log has become long. This replaces
 * SQLite's automatic checkpoint, which is a part of COMMIT: on a full disk, a browser would report
 * that a write has failed although its data is stored.
 */
export async function checkpointWal({ rows, exec }: SqliteConnection): Promise<void> {
  // With the mode NOOP, SQLite only reports the size of the write-ahead log.
  const [[, walPages] = []] = await rows('PRAGMA wal_checkpoint(NOOP)');
  if (Number(walPages) >= MAX_WAL_PAGES) await exec('PRAGMA wal_checkpoint');
}

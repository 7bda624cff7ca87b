import type { SqliteConnection } from '@/platform/sqlite';

type Statements = Pick<SqliteConnection, 'exec' | 'rows'>;

/**
 * Deleted rows can be read in the database's files until these are written anew. That they have still
 * to be is written into the file itself, in the write that deletes the rows. It says nothing else, so
 * it costs nobody a record, however late it is done.
 */
export const markForVacuum = ({ exec }: Statements) => exec('PRAGMA application_id = 1');

export async function vacuumIfMarked({ exec, rows }: Statements): Promise<void> {
  const [[remains] = []] = await rows('PRAGMA application_id');
  if (!remains) return;
  await exec('VACUUM');
  await exec('PRAGMA wal_checkpoint(TRUNCATE)');
  await exec('PRAGMA application_id = 0');
}

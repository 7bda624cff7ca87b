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

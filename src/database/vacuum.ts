import type { SqliteConnection } from '@/platform/sqlite';

type Statements = Pick<SqliteConnection, 'exec' | 'rows'>;

/**
 * Deleted rows stay readable in the database files until VACUUM, which can't run in a transaction.
 * `application_id` in the file's header notes that it is still to be done. Set it in the transaction
 * that deletes the rows.
 */
export const markForVacuum = ({ exec }: Statements) => exec('PRAGMA application_id = 1');

export async function vacuumIfMarked({ exec, rows }: Statements): Promise<void> {
  const [[isMarked] = []] = await rows('PRAGMA application_id');
  if (!isMarked) return;
  await exec('VACUUM');
  await exec('PRAGMA wal_checkpoint(TRUNCATE)');
  await exec('PRAGMA application_id = 0');
}

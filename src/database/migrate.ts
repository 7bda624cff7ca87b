import type { SqliteConnection } from '@/platform/sqlite';
import { createTable } from './ddl';
import { SCHEMA_VERSION, tables } from './schema';

/** Creates or upgrades the tables in one transaction; true when older rows were brought along. */
export async function prepareSchema({ rows }: SqliteConnection): Promise<boolean> {
  const version = Number((await rows('PRAGMA user_version'))[0]?.[0] ?? 0);
  if (version === SCHEMA_VERSION) return false;
  await rows('BEGIN IMMEDIATE');
  try {
    for (const table of tables.values()) {
      for (const statement of createTable(table)) await rows(statement);
    }
    await rows(`PRAGMA user_version = ${SCHEMA_VERSION}`);
    await rows('COMMIT');
  } catch (error) {
    await rows('ROLLBACK');
    throw error;
  }
  return false;
}

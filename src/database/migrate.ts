import { getTableColumns, getTableName } from 'drizzle-orm';
import type { SQLiteColumn, SQLiteTable } from 'drizzle-orm/sqlite-core';
import type { SqliteConnection } from '@/platform/sqlite';
import { correctTimeZoneOfOldTasks, migrations } from './dataMigrations';
import { SCHEMA_VERSION, tables } from './schema';
import {
  convertDefaultValueToSql,
  getColumnDefault,
  getCreateTableSql,
  getIndexDefinitions,
  quoteName,
} from './tableDefinitionSql';
import { runTransaction } from './transaction';

/** Returns the temporary name of an old table while its rows are copied to the new one. */
const oldName = (name: string) => `former ${name}`;

/**
 * Returns the SQL that copies a column from an old table. Converts NULL in required columns to the
 * column's default, and numbers that older versions stored as text to numbers.
 */
function copiedColumn(column: SQLiteColumn): string {
  const name = quoteName(column.name);
  const defaultValue = getColumnDefault(column);
  if (defaultValue === null) return name;
  const value = typeof defaultValue === 'number' ? `CAST(${name} AS NUMERIC)` : name;
  return `coalesce(${value}, ${convertDefaultValueToSql(defaultValue)})`;
}

/** Returns SQL statements that add ids to rows without an id, which older versions allowed. */
async function missingIdsSql({ rows }: Pick<SqliteConnection, 'rows'>): Promise<string[]> {
  const tablesWithId = await rows(
    `SELECT stored.name FROM sqlite_master AS stored JOIN pragma_table_info(stored.name) AS held
     WHERE stored.type = 'table' AND held.name = 'id'`,
  );
  return tablesWithId.map(
    ([table]) =>
      `UPDATE ${quoteName(String(table))} SET id = 'r' || lower(hex(randomblob(12))) WHERE id IS NULL`,
  );
}

/**
 * Returns SQL statements that create a table as it is declared now, and copy the rows of the old
 * table.
 */
async function replaceTableSql(
  { rows }: Pick<SqliteConnection, 'rows'>,
  table: SQLiteTable,
): Promise<string[]> {
  const name = getTableName(table);
  const oldColumns = new Set((await rows('SELECT name FROM pragma_table_info(?)', [name])).flat());
  const copied = Object.values(getTableColumns(table)).filter(({ name }) => oldColumns.has(name));
  return [
    `ALTER TABLE ${quoteName(name)} RENAME TO ${quoteName(oldName(name))}`,
    getCreateTableSql(table),
    `INSERT INTO ${quoteName(name)} (${copied.map((column) => quoteName(column.name)).join(', ')})
     SELECT ${copied.map(copiedColumn).join(', ')} FROM ${quoteName(oldName(name))} ORDER BY rowid`,
  ];
}

/**
 * Recreates all tables and indexes that differ from their current declaration, in one transaction.
 * Tables keep their rows. Returns `true` if the database belonged to an older version.
 */
export async function migrate(connection: SqliteConnection): Promise<boolean> {
  const version = Number((await connection.rows('PRAGMA user_version'))[0]?.[0]);
  if (version > SCHEMA_VERSION) {
    throw new Error(`The database has version ${version} and belongs to a newer application`);
  }
  const stored = new Map(
    (await connection.rows('SELECT name, sql FROM sqlite_master')) as [string, string | null][],
  );
  const isOlder = stored.size > 0 && version < SCHEMA_VERSION;
  const declared = [...tables.values()];
  const indexes = declared.flatMap(getIndexDefinitions);
  const changed = declared.filter(
    (table) => stored.get(getTableName(table)) !== getCreateTableSql(table),
  );
  const changedIndexes = indexes.filter(({ name, create }) => stored.get(name) !== create);
  if (!isOlder && changed.length === 0 && changedIndexes.length === 0) return false;

  await runTransaction(connection, async (writer, statements) => {
    const run = (sql: string[]) => statements.exec(sql.join(';\n'));
    await run(await missingIdsSql(statements));
    const replaced = changed.filter((table) => stored.has(getTableName(table))).map(getTableName);
    const created = changed.map((table) =>
      stored.has(getTableName(table))
        ? replaceTableSql(statements, table)
        : [getCreateTableSql(table)],
    );
    await run((await Promise.all(created)).flat());

    const unsent = async (name: string) => {
      if (!stored.has(name)) return [];
      const source = replaced.includes(name) ? oldName(name) : name;
      const rows = await statements.records(`SELECT * FROM ${quoteName(source)} ORDER BY rowid`);
      return rows.filter((row) => !row.sv_id);
    };
    for (const { toVersion, steps } of isOlder ? migrations : []) {
      if (version < toVersion) for (const step of steps) await step({ writer, unsent });
    }
    // Corrects task times that older app versions stored wrongly. The database comes from such a
    // version if its table `calendars` lacks the column `changedFrom`.
    if (stored.get('calendars')?.includes('changedFrom') === false) {
      await correctTimeZoneOfOldTasks({ writer });
    }

    await run([
      ...replaced.map((name) => `DROP TABLE ${quoteName(oldName(name))}`),
      ...indexes.flatMap(({ name, create }) => [`DROP INDEX IF EXISTS ${quoteName(name)}`, create]),
      `PRAGMA user_version = ${SCHEMA_VERSION}`,
    ]);
  });
  return isOlder;
}

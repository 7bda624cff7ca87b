import { getTableColumns, getTableName } from 'drizzle-orm';
import type { SQLiteColumn, SQLiteTable } from 'drizzle-orm/sqlite-core';
import type { SqliteConnection } from '@/platform/sqlite';
import { columnDefault, createTable, indexDefinitions, quoteName, sqlLiteral } from './ddl';
import { convertOldTaskTimes, migrations } from './migrations';
import { SCHEMA_VERSION, tables } from './schema';
import { transaction } from './transaction';

/** Where the rows of an older table wait until its successor has taken them. */
const former = (name: string) => `former ${name}`;

/** An older column may hold nothing, or a number as text. */
function carried(column: SQLiteColumn): string {
  const name = quoteName(column.name);
  const empty = columnDefault(column);
  if (empty === null) return name;
  const value = typeof empty === 'number' ? `CAST(${name} AS NUMERIC)` : name;
  return `coalesce(${value}, ${sqlLiteral(empty)})`;
}

/** Older tables let a row have no id, which nothing could name any more. */
async function nameAll({ rows }: Pick<SqliteConnection, 'rows'>): Promise<string[]> {
  const named = await rows(
    `SELECT stored.name FROM sqlite_master AS stored JOIN pragma_table_info(stored.name) AS held
     WHERE stored.type = 'table' AND held.name = 'id'`,
  );
  return named.map(
    ([table]) =>
      `UPDATE ${quoteName(String(table))} SET id = 'r' || lower(hex(randomblob(12))) WHERE id IS NULL`,
  );
}

/** Makes a table as it is declared, with the rows of the one that stands in its place. */
async function replacement(
  { rows }: Pick<SqliteConnection, 'rows'>,
  table: SQLiteTable,
): Promise<string[]> {
  const name = getTableName(table);
  const held = await rows('SELECT name FROM pragma_table_info(?)', [name]);
  const names = new Set(held.flat());
  const shared = Object.values(getTableColumns(table)).filter((column) => names.has(column.name));
  return [
    `ALTER TABLE ${quoteName(name)} RENAME TO ${quoteName(former(name))}`,
    createTable(table),
    `INSERT INTO ${quoteName(name)} (${shared.map((column) => quoteName(column.name)).join(', ')})
     SELECT ${shared.map(carried).join(', ')} FROM ${quoteName(former(name))} ORDER BY rowid`,
  ];
}

/**
 * Brings the database to the declared schema in one transaction; true when an older version's rows
 * were brought along. A new table, column or index needs no step of its own: what is not stored as
 * it is declared is made anew.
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
  const indexes = declared.flatMap(indexDefinitions);
  const changed = declared.filter(
    (table) => stored.get(getTableName(table)) !== createTable(table),
  );
  const stale = indexes.filter(({ name, create }) => stored.get(name) !== create);
  if (!isOlder && changed.length === 0 && stale.length === 0) return false;

  await transaction(connection, async (writer, own) => {
    const run = (statements: string[]) => own.exec(statements.join(';\n'));
    await run(await nameAll(own));
    const replaced = changed.filter((table) => stored.has(getTableName(table))).map(getTableName);
    const made = changed.map((table) =>
      stored.has(getTableName(table)) ? replacement(own, table) : [createTable(table)],
    );
    await run((await Promise.all(made)).flat());

    const unsent = async (name: string) => {
      if (!stored.has(name)) return [];
      const place = replaced.includes(name) ? former(name) : name;
      const held = await own.records(`SELECT * FROM ${quoteName(place)} ORDER BY rowid`);
      return held.filter((row) => !row.sv_id);
    };
    for (const { toVersion, steps } of isOlder ? migrations : []) {
      if (version < toVersion) for (const step of steps) await step({ writer, unsent });
    }
    if (stored.get('calendars')?.includes('changedFrom') === false) {
      await convertOldTaskTimes({ writer });
    }

    await run([
      ...replaced.map((name) => `DROP TABLE ${quoteName(former(name))}`),
      ...indexes.flatMap(({ name, create }) => [`DROP INDEX IF EXISTS ${quoteName(name)}`, create]),
      `PRAGMA user_version = ${SCHEMA_VERSION}`,
    ]);
  });
  return isOlder;
}

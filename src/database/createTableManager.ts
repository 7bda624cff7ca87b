import { and, eq, getTableColumns, getTableName, not, type SQL, sql } from 'drizzle-orm';
import { SQLiteAsyncDialect, type SQLiteColumn, type SQLiteTable } from 'drizzle-orm/sqlite-core';
import type { SqlValue } from '@/platform/sqlValueType';
import { toSqlValue } from './columnTypes';
import { database, type Reader, type Writer } from './database';
import { newLocalId } from './localId';
import { convertDefaultValueToSql, getColumnDefault, quoteName } from './tableDefinitionSql';

type TableWithId = SQLiteTable & { id: SQLiteColumn };
/**
 * A database row. `sv_id` is the id that the server has assigned to the row, or 0 until the server
 * has accepted it.
 */
export type SyncedTable = TableWithId & { sv_id: SQLiteColumn };
export type Row<Table extends SQLiteTable> = Table['$inferSelect'];
/** A row to insert. Omitted columns get their default value. */
export type NewRow<Table extends SQLiteTable> = Partial<Row<Table>>;
export type RowPatch<Table extends SQLiteTable> = { id: string } & NewRow<Table>;

interface Options<Table extends SQLiteTable> {
  /** The columns that identify a record of the server; `sv_id` by default. */
  key?: (keyof Row<Table> & string)[];
  /** Columns that are set when a pull inserts a row, but that later pulls do not update. */
  keepOnPull?: (keyof Row<Table> & string)[];
  /**
   * Matches rows with unsent changes. A pull skips these rows. Only if a row has `changedFrom`, the
   * pull updates those columns that were not changed on this device.
   */
  pendingChange?: SQL;
}

interface WithChangedFrom {
  /** The server's values of the columns that were changed on this device. */
  changedFrom?: Record<string, unknown> | null;
}

/**
 * Returns the record that was pulled from the server, with the changes of this device applied to
 * it.
 */
function mergeChanges<Row extends object>(
  pulled: Row,
  local: Row & WithChangedFrom,
): Row & WithChangedFrom {
  const changed = Object.keys(local.changedFrom ?? {}).filter((name) => name in pulled);
  const pick = (from: Row) =>
    Object.fromEntries(changed.map((name) => [name, from[name as keyof Row]]));
  return { ...pulled, ...pick(local), changedFrom: { ...local.changedFrom, ...pick(pulled) } };
}

const dialect = new SQLiteAsyncDialect();

/** Passes all values to SQLite as one parameter, because SQLite limits the number of parameters. */
const isOneOf = (column: SQLiteColumn, values: unknown[]) =>
  sql`${column} IN (SELECT value FROM json_each(${JSON.stringify(values)}))`;

/**
 * Reads and writes one database table. Rows are returned in the order in which they were inserted,
 * except by `find`. Methods that change rows need the `writer` of a transaction.
 */
export function createTableManager<Table extends TableWithId>(
  table: Table,
  { key = ['sv_id'], keepOnPull = [], pendingChange }: Options<Table> = {},
) {
  const columns = getTableColumns(table) as Record<string, SQLiteColumn>;
  const entries = Object.entries(columns);
  const column = (name: string) => columns[name] as SQLiteColumn;
  const tableName = quoteName(getTableName(table));
  /**
   * The column `sv_id`, which contains the server id. Tables without this column must not use the
   * methods for server ids.
   */
  const serverId = column('sv_id');

  const columnNames = entries.map(([, { name }]) => quoteName(name));

  /**
   * A row with all keys and no values. Copying it is four times as fast as adding the keys to an
   * empty object.
   */
  const emptyRow: Record<string, unknown> = Object.fromEntries(
    entries.map(([name]) => [name, null]),
  );

  function decode(values: SqlValue[]): Row<Table> {
    const row = { ...emptyRow };
    let index = 0;
    for (const [name, column] of entries) {
      const value = values[index++] ?? null;
      row[name] = value === null ? null : column.mapFromDriverValue(value);
    }
    return row as Row<Table>;
  }

  /** Builds the SQL without Drizzle's `select`, which takes a millisecond for a wide table. */
  async function find(rest: SQL, reader?: Reader): Promise<Row<Table>[]> {
    return (await select(columnNames, rest, reader)).map(decode);
  }

  function select(columns: string[], rest: SQL, reader: Reader = database.read) {
    const { sql: text, params } = dialect.sqlToQuery(rest);
    return reader.rows(
      `SELECT ${columns.join(',')} FROM ${tableName} ${text}`,
      params as SqlValue[],
    );
  }

  const where = (condition?: SQL, reader?: Reader) =>
    find(condition ? sql`WHERE ${condition} ORDER BY rowid` : sql`ORDER BY rowid`, reader);

  /** Builds the SQL text only once, because building it takes longer than running the query. */
  function firstBy<Value extends SqlValue>(name: 'id' | 'sv_id') {
    const text = `SELECT ${columnNames} FROM ${tableName} WHERE ${name} = ? ORDER BY rowid LIMIT 1`;
    return async (value: Value, reader: Reader = database.read) => {
      const [row] = await reader.rows(text, [value]);
      return row && decode(row);
    };
  }

  const first = async (condition: SQL, reader?: Reader) =>
    (await find(sql`WHERE ${condition} ORDER BY rowid LIMIT 1`, reader))[0];

  /**
   * Returns the column names, and the values of each row in the order of these names. If all rows
   * have the same keys, it uses `Object.values`, which is faster than reading key by key.
   */
  function namesAndValues(rows: NewRow<Table>[]): [string[], unknown[][]] {
    const names = Object.keys(rows[0] ?? {});
    const hasSameKeys = (row: object) => {
      const keys = Object.keys(row);
      return keys.length === names.length && keys.every((key, index) => key === names[index]);
    };
    if (rows.every(hasSameKeys)) return [names, rows.map((row) => Object.values(row))];
    const all = Object.keys(columns);
    return [all, rows.map((row) => all.map((name) => row[name as keyof Row<Table>]))];
  }

  /**
   * Returns each row as its local id followed by the values of the columns `names`. Columns that
   * have their default value in every row are omitted: in records of the server, these are about
   * half of the columns.
   */
  function toSqlRows(ids: string[], rows: NewRow<Table>[]) {
    const [names, values] = namesAndValues(rows);
    const isUsed = (column: SQLiteColumn, index: number) => {
      const defaultValue = getColumnDefault(column);
      return values.some((row) => {
        const value = row[index];
        return (
          value != null && value !== defaultValue && toSqlValue(column, value) !== defaultValue
        );
      });
    };
    const used = names.flatMap((name, index) => {
      const column = columns[name];
      return column && name !== 'id' && isUsed(column, index) ? [{ name, column, index }] : [];
    });
    const sqlRows = values.map((row, rowIndex) => {
      const sqlRow: SqlValue[] = [ids[rowIndex] as string];
      for (const { column, index } of used) sqlRow.push(toSqlValue(column, row[index]));
      return sqlRow;
    });
    return { names: used.map(({ name }) => name), sqlRows };
  }

  const withId = (names: string[]) => ['id', ...names.map((name) => quoteName(column(name).name))];

  async function insertWithIds(
    writer: Writer,
    ids: string[],
    rows: NewRow<Table>[],
    onConflict = '',
  ) {
    const { names, sqlRows } = toSqlRows(ids, rows);
    await writer.runOver(
      sqlRows,
      (given) => `INSERT INTO ${tableName} (${withId(names)}) ${given} ${onConflict}`,
    );
  }

  const insertOnly = (writer: Writer, rows: NewRow<Table>[]) =>
    insertWithIds(
      writer,
      rows.map(({ id }) => id ?? newLocalId()),
      rows,
    );

  function withDefaults(row: NewRow<Table>): Row<Table> {
    const complete = { ...emptyRow };
    for (const [name, { defaultFn }] of entries) {
      complete[name] = row[name as keyof Row<Table>] ?? defaultFn?.() ?? null;
    }
    return complete as Row<Table>;
  }

  return {
    table,
    /** Returns the rows that a SELECT with these clauses finds: sql`WHERE … ORDER BY … LIMIT …` */
    find,
    where,
    first,
    all: () => where(),
    byLocalId: firstBy<string>('id'),
    byServerId: firstBy<number>('sv_id'),
    byLocalIds: (ids: string[], reader?: Reader) => where(isOneOf(table.id, ids), reader),
    /**
     * Returns the rows with these server ids. Ignores the id 0, which all rows have that the server
     * has not accepted yet.
     */
    byServerIds: (ids: number[], reader?: Reader) =>
      where(
        isOneOf(
          serverId,
          ids.filter((id) => id !== 0),
        ),
        reader,
      ),
    async localIdsByServerId(reader: Reader, serverIds: number[]): Promise<Map<number, string>> {
      const found = await findLocalIds(reader, serverIds.map((sv_id) => ({ sv_id })) as never, [
        'sv_id',
      ]);
      return new Map([...found].map(([sv_id, id]) => [Number(sv_id), id]));
    },
    /** Returns the rows that have no server id yet. */
    pending: (reader?: Reader) => where(eq(serverId, 0), reader),

    /** Inserts rows without returning them, which is faster than `insert`. */
    insertOnly,
    /** Inserts rows and returns them as they were stored, with local ids and defaults. */
    async insert(writer: Writer, rows: NewRow<Table>[]): Promise<Row<Table>[]> {
      const complete = rows.map(withDefaults);
      await insertOnly(writer, complete);
      return complete;
    },

    /**
     * Inserts the records of the server whose `sv_id` is not in the table yet. `references` fills
     * columns with local ids: `{ animalLocalId: [animal, 'animalId'] }` looks up the row of
     * `animal` whose `sv_id` is this record's `animalId`, and stores its local id in
     * `animalLocalId`.
     */
    async insertMissing(
      writer: Writer,
      records: NewRow<Table>[],
      references: Record<string, [SyncedTable, string]> = {},
    ): Promise<void> {
      const rows = records.filter((row) => hasKey(row));
      const { names, sqlRows } = toSqlRows(rows.map(newLocalId), rows);
      const given = (name: string) => `given.column${names.indexOf(name) + 2}`;
      const used = Object.entries(references).filter(
        ([name, [, idColumn]]) => name in columns && names.includes(idColumn),
      );
      const localIds = used.map(
        ([name, [otherTable, idColumn]]) =>
          `coalesce((SELECT id FROM ${quoteName(getTableName(otherTable))} WHERE sv_id = ${given(idColumn)}
           AND sv_id <> 0 ORDER BY rowid LIMIT 1), ${convertDefaultValueToSql(getColumnDefault(column(name)))})`,
      );
      await writer.runOver(
        sqlRows,
        (values) => `INSERT INTO ${tableName} (${withId([...names, ...used.map(([name]) => name)])})
          SELECT ${['given.*', ...localIds]} FROM (${values}) AS given
          WHERE NOT EXISTS (SELECT 1 FROM ${tableName} WHERE sv_id = ${given('sv_id')})`,
      );
    },

    async updateWhere(writer: Writer, condition: SQL, values: NewRow<Table>): Promise<void> {
      await writer
        .update(table)
        .set(values as Table['$inferInsert'])
        .where(condition);
    },

    /**
     * Updates each row with its own values. All elements of `patches` must have the same columns.
     */
    async updateEach(writer: Writer, patches: RowPatch<Table>[]): Promise<void> {
      const [sample] = patches;
      if (!sample) return;
      const names = Object.keys(sample).filter((name) => name !== 'id');
      const set = names.map(
        (name, index) => `${quoteName(column(name).name)} = given.column${index + 2}`,
      );
      await writer.runOver(
        patches.map((patch) => [
          patch.id,
          ...names.map((name) => toSqlValue(column(name), patch[name as keyof Row<Table>])),
        ]),
        (given) =>
          `UPDATE ${tableName} SET ${set} FROM (${given}) AS given WHERE ${tableName}.id = given.column1`,
      );
    },

    /**
     * Updates rows after a push, with the server ids from the server's response. Skips rows whose
     * `sv_id` is still 0; they are sent again later. If the response to an earlier push was lost, a
     * pull may have inserted the same records a second time; these duplicates are deleted.
     */
    async storeServerIds(
      writer: Writer,
      answers: (RowPatch<Table> & { sv_id: number })[],
    ): Promise<void> {
      const accepted = answers.filter(({ sv_id }) => sv_id > 0);
      const hasServerId = isOneOf(
        serverId,
        accepted.map((row) => row.sv_id),
      );
      const wasSent = isOneOf(
        table.id,
        accepted.map((row) => row.id),
      );
      await writer.delete(table).where(and(hasServerId, not(wasSent)));
      await this.updateEach(writer, accepted);
    },

    /**
     * Inserts or updates records that the server has sent. Columns that none of the records has are
     * not updated; if only some records have a column, the other ones get its default value. Unsent
     * changes, which `pendingChange` finds, are kept. Records without a key are skipped: with
     * `sv_id` 0, they would later be sent as new.
     */
    async storePulled(writer: Writer, records: NewRow<Table>[]): Promise<void> {
      const rows = records.filter((row) => hasKey(row));
      if (rows.length === 0) return;
      const localIds = await findLocalIds(writer, rows);
      const changed = pendingChange ? await where(pendingChange, writer) : [];
      const changedRows = new Map(
        changed.map((row) => [row.id as string, row as NewRow<Table> & WithChangedFrom]),
      );
      const ids: string[] = [];
      const stored: NewRow<Table>[] = [];
      for (const row of rows) {
        const rowKey = keyOf(row);
        const id = localIds.get(rowKey) ?? row.id ?? newLocalId();
        // If a pull returns a record twice, the last version is stored.
        localIds.set(rowKey, id);
        const local = changedRows.get(id);
        if (local && !local.changedFrom) continue;
        ids.push(id);
        stored.push(local ? mergeChanges(row, local) : row);
      }
      const updates = Object.keys(columns)
        .filter((name) => name !== 'id' && !keepOnPull.includes(name))
        .filter((name) => stored.some((row) => name in row))
        .map((name) => quoteName(column(name).name))
        .map((name) => `${name} = excluded.${name}`);
      await insertWithIds(writer, ids, stored, `ON CONFLICT (id) DO UPDATE SET ${updates}`);
    },
  };

  function keyOf(row: NewRow<Table>, by: string[] = key) {
    return by.map((name) => row[name as keyof Row<Table>]).join('\n');
  }

  function hasKey(row: NewRow<Table>, by: string[] = key) {
    return by.every((name) => row[name as keyof Row<Table>]);
  }

  /**
   * Returns the local id of each record's row, by the record's key. If several rows match, returns
   * the oldest one.
   */
  async function findLocalIds(
    reader: Reader,
    rows: NewRow<Table>[],
    by: string[] = key,
  ): Promise<Map<string, string>> {
    const withKey = rows.filter((row) => hasKey(row, by));
    if (withKey.length === 0) return new Map();
    const conditions = by.map((name) =>
      isOneOf(
        column(name),
        withKey.map((row) => row[name as keyof Row<Table>]),
      ),
    );
    const found = await select(
      ['id', ...by.map((name) => quoteName(column(name).name))],
      sql`WHERE ${and(...conditions)} ORDER BY rowid DESC`,
      reader,
    );
    return new Map(found.map(([id, ...values]) => [values.join('\n'), id as string]));
  }
}

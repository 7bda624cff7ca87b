import { and, eq, getTableColumns, getTableName, not, type SQL, sql } from 'drizzle-orm';
import { SQLiteAsyncDialect, type SQLiteColumn, type SQLiteTable } from 'drizzle-orm/sqlite-core';
import type { SqlValue } from '@/platform/sqlValue';
import { database, type Reader, type Writer } from './database';
import { columnDefault, quoteName, sqlLiteral } from './ddl';
import { newLocalId } from './localId';
import { toSqlValue } from './toSqlValue';

type TableWithId = SQLiteTable & { id: SQLiteColumn };
/** Any table whose rows the back end knows by a number; 0 until it has accepted a row. */
export type SyncedTable = TableWithId & { sv_id: SQLiteColumn };
export type Row<Table extends SQLiteTable> = Table['$inferSelect'];
/** Columns that are left out take their empty value. */
export type NewRow<Table extends SQLiteTable> = Partial<Row<Table>>;
/** New values for the row with this local id. */
export type Patch<Table extends SQLiteTable> = { id: string } & NewRow<Table>;

interface Options<Table extends SQLiteTable> {
  /** The columns that name a record of the back end; its number alone unless said otherwise. */
  key?: (keyof Row<Table> & string)[];
  /** Columns that a row keeps from its first pull. */
  keepOnPull?: (keyof Row<Table> & string)[];
  /**
   * Marks rows whose change still waits to be sent: what is pulled leaves them alone. Where the row
   * notes what was changed (`changedFrom`), only that outlives the pull.
   */
  pendingChange?: SQL;
}

/** What the back end holds where somebody has changed a row here, by column. */
interface Noted {
  changedFrom?: Record<string, unknown> | null;
}

/** The record as the back end has it by now, with what was changed here laid over it. */
function laidOver<Row extends object>(record: Row, own: Row & Noted): Row & Noted {
  const changed = Object.keys(own.changedFrom ?? {}).filter((name) => name in record);
  const pick = (from: Row) =>
    Object.fromEntries(changed.map((name) => [name, from[name as keyof Row]]));
  return { ...record, ...pick(own), changedFrom: { ...own.changedFrom, ...pick(record) } };
}

const dialect = new SQLiteAsyncDialect();

/** Any number of values, bound as one text. */
const isAmong = (column: SQLiteColumn, values: unknown[]) =>
  sql`${column} IN (SELECT value FROM json_each(${JSON.stringify(values)}))`;

/**
 * Reads and writes one table. Rows come in the order in which they were created. What changes rows
 * takes the `writer` of a transaction, so that callers decide what belongs together.
 */
export function tableManager<Table extends TableWithId>(
  table: Table,
  {
    key: match = ['sv_id'],
    keepOnPull: lasting = [],
    pendingChange: changedHere,
  }: Options<Table> = {},
) {
  const columns = getTableColumns(table) as Record<string, SQLiteColumn>;
  const entries = Object.entries(columns);
  const column = (name: string) => columns[name] as SQLiteColumn;
  const name = quoteName(getTableName(table));
  /** A few tables have none; what asks for it is not meant for them. */
  const serverId = column('sv_id');

  const columnNames = Object.values(columns).map((each) => quoteName(each.name));

  /** A wide row that begins with all its columns takes a quarter of the time of one that grows. */
  const blank: Record<string, unknown> = Object.fromEntries(entries.map(([name]) => [name, null]));

  function decode(values: SqlValue[]): Row<Table> {
    const row = { ...blank };
    let at = 0;
    for (const [name, column] of entries) {
      const value = values[at++] ?? null;
      row[name] = value === null ? null : column.mapFromDriverValue(value);
    }
    return row as Row<Table>;
  }

  /** Drizzle's own select takes a millisecond to write down the columns of a wide table. */
  async function find(rest: SQL, reader?: Reader): Promise<Row<Table>[]> {
    return (await ask(columnNames, rest, reader)).map(decode);
  }

  function ask(columns: string[], rest: SQL, reader: Reader = database.read) {
    const { sql: text, params } = dialect.sqlToQuery(rest);
    return reader.rows(`SELECT ${columns.join(',')} FROM ${name} ${text}`, params as SqlValue[]);
  }

  const where = (condition?: SQL, reader?: Reader) =>
    find(condition ? sql`WHERE ${condition} ORDER BY rowid` : sql`ORDER BY rowid`, reader);

  /** Says it in SQL, and once, since putting it into words takes longer than finding the row. */
  function firstWith<Value extends SqlValue>(key: 'id' | 'sv_id') {
    const text = `SELECT ${columnNames} FROM ${name} WHERE ${key} = ? ORDER BY rowid LIMIT 1`;
    return async (value: Value, reader: Reader = database.read) => {
      const [row] = await reader.rows(text, [value]);
      return row && decode(row);
    };
  }

  const first = async (condition: SQL, reader?: Reader) =>
    (await find(sql`WHERE ${condition} ORDER BY rowid LIMIT 1`, reader))[0];

  /**
   * What the rows hold, row by row, and under which names. Rows of one make are read all at once: asking
   * each for one name after the other takes longer.
   */
  function valuesOf(rows: NewRow<Table>[]): [string[], unknown[][]] {
    const names = Object.keys(rows[0] ?? {});
    const isAlike = (row: object) => {
      const own = Object.keys(row);
      return own.length === names.length && own.every((name, at) => name === names[at]);
    };
    if (rows.every(isAlike)) return [names, rows.map((row) => Object.values(row))];
    const all = Object.keys(columns);
    return [all, rows.map((row) => all.map((name) => row[name as keyof Row<Table>]))];
  }

  /**
   * Rows in their stored form, each after its local id. Columns that none of them fills are left out:
   * about half, in the records of the back end.
   */
  function filledIn(ids: string[], rows: NewRow<Table>[]) {
    const [names, values] = valuesOf(rows);
    const isFilled = (column: SQLiteColumn, place: number) => {
      const empty = columnDefault(column);
      return values.some((row) => {
        const value = row[place];
        return value != null && value !== empty && toSqlValue(column, value) !== empty;
      });
    };
    const filled = names.flatMap((name, place) => {
      const column = columns[name];
      return column && name !== 'id' && isFilled(column, place) ? [{ name, column, place }] : [];
    });
    const stored = values.map((row, at) => {
      const whole: SqlValue[] = [ids[at] as string];
      for (const { column, place } of filled) whole.push(toSqlValue(column, row[place]));
      return whole;
    });
    return { filled: filled.map(({ name }) => name), stored };
  }

  const named = (names: string[]) => ['id', ...names.map((name) => quoteName(column(name).name))];

  async function insert(writer: Writer, ids: string[], rows: NewRow<Table>[], ifKnown = '') {
    const { filled, stored } = filledIn(ids, rows);
    await writer.runOver(
      stored,
      (given) => `INSERT INTO ${name} (${named(filled)}) ${given} ${ifKnown}`,
    );
  }

  const insertOnly = (writer: Writer, rows: NewRow<Table>[]) =>
    insert(
      writer,
      rows.map(({ id }) => id ?? newLocalId()),
      rows,
    );

  /** The row with every column that was left out at its empty value. */
  function complete(row: NewRow<Table>): Row<Table> {
    const whole = { ...blank };
    for (const [name, { defaultFn }] of entries) {
      whole[name] = row[name as keyof Row<Table>] ?? defaultFn?.() ?? null;
    }
    return whole as Row<Table>;
  }

  return {
    table,
    /** The rows that the rest of a select picks: sql`WHERE … ORDER BY … LIMIT …`. */
    find,
    where,
    first,
    all: () => where(),
    byLocalId: firstWith<string>('id'),
    byServerId: firstWith<number>('sv_id'),
    byLocalIds: (ids: string[], reader?: Reader) => where(isAmong(table.id, ids), reader),
    /** 0 names no row, since all that wait to be sent have it. */
    byServerIds: (ids: number[], reader?: Reader) =>
      where(
        isAmong(
          serverId,
          ids.filter((id) => id !== 0),
        ),
        reader,
      ),
    /** Local ids by server id, for the records that are on the phone. */
    async localIdsByServerId(reader: Reader, serverIds: number[]): Promise<Map<number, string>> {
      const known = await knownIds(reader, serverIds.map((sv_id) => ({ sv_id })) as never, [
        'sv_id',
      ]);
      return new Map([...known].map(([key, id]) => [Number(key), id]));
    },
    /** Rows that exist only on this phone. */
    pending: (reader?: Reader) => where(eq(serverId, 0), reader),

    insertOnly: insertOnly,
    /** Adds rows and gives them back as they were stored, with their local ids. */
    async insert(writer: Writer, rows: NewRow<Table>[]): Promise<Row<Table>[]> {
      const whole = rows.map(complete);
      await insertOnly(writer, whole);
      return whole;
    },

    /**
     * Adds those records of the back end that are not here yet. A column of `from` takes the local id
     * that a record of another table has, whose number stands in a column of the same row:
     * `{ animalLocalId: [animal, 'animalId'] }`
     */
    async insertMissing(
      writer: Writer,
      records: NewRow<Table>[],
      from: Record<string, [SyncedTable, string]> = {},
    ): Promise<void> {
      const rows = records.filter((row) => isNamed(row));
      const { filled, stored } = filledIn(rows.map(newLocalId), rows);
      const given = (name: string) => `given.column${filled.indexOf(name) + 2}`;
      const found = Object.entries(from).filter(
        ([into, [, by]]) => into in columns && filled.includes(by),
      );
      const localIds = found.map(
        ([into, [other, by]]) =>
          `coalesce((SELECT id FROM ${quoteName(getTableName(other))} WHERE sv_id = ${given(by)}
           AND sv_id <> 0 ORDER BY rowid LIMIT 1), ${sqlLiteral(columnDefault(column(into)))})`,
      );
      await writer.runOver(
        stored,
        (values) => `INSERT INTO ${name} (${named([...filled, ...found.map(([into]) => into)])})
          SELECT ${['given.*', ...localIds]} FROM (${values}) AS given
          WHERE NOT EXISTS (SELECT 1 FROM ${name} WHERE sv_id = ${given('sv_id')})`,
      );
    },

    /** The same values for every row that meets the condition. */
    async updateWhere(writer: Writer, condition: SQL, values: NewRow<Table>): Promise<void> {
      await writer
        .update(table)
        .set(values as Table['$inferInsert'])
        .where(condition);
    },

    /** Each row its own values; every patch names the same columns. */
    async updateEach(writer: Writer, patches: Patch<Table>[]): Promise<void> {
      const [sample] = patches;
      if (!sample) return;
      const names = Object.keys(sample).filter((name) => name !== 'id');
      const set = names.map(
        (name, at) => `${quoteName(column(name).name)} = given.column${at + 2}`,
      );
      await writer.runOver(
        patches.map((patch) => [
          patch.id,
          ...names.map((name) => toSqlValue(column(name), patch[name as keyof Row<Table>])),
        ]),
        (given) =>
          `UPDATE ${name} SET ${set} FROM (${given}) AS given WHERE ${name}.id = given.column1`,
      );
    },

    /**
     * The back end has accepted these rows and named them; a row without a number goes on waiting.
     * A pull may have brought the same records as rows of their own, after an answer that was lost:
     * those go.
     */
    async storeServerIds(
      writer: Writer,
      answers: (Patch<Table> & { sv_id: number })[],
    ): Promise<void> {
      const accepted = answers.filter(({ sv_id }) => sv_id > 0);
      const named = isAmong(
        serverId,
        accepted.map((row) => row.sv_id),
      );
      const sent = isAmong(
        table.id,
        accepted.map((row) => row.id),
      );
      await writer.delete(table).where(and(named, not(sent)));
      await this.updateEach(writer, accepted);
    },

    /**
     * Stores records of the back end: known ones are replaced in the columns that `rows` name, new
     * ones added, under the local id that came with them, if any. A row that was changed here and
     * not yet sent keeps its change. A record that the back end has not named is left out, since it
     * would count as one that waits to be sent.
     */
    async storePulled(writer: Writer, records: NewRow<Table>[]): Promise<void> {
      const rows = records.filter((row) => isNamed(row));
      const [sample] = rows;
      if (!sample) return;
      const known = await knownIds(writer, rows);
      const changed = changedHere ? await where(changedHere, writer) : [];
      const own = new Map(changed.map((row) => [row.id as string, row as NewRow<Table> & Noted]));
      const ids: string[] = [];
      const stored: NewRow<Table>[] = [];
      for (const row of rows) {
        const key = keyOf(row);
        const id = known.get(key) ?? row.id ?? newLocalId();
        // A record that comes twice replaces its first appearance.
        known.set(key, id);
        const mine = own.get(id);
        if (mine && !mine.changedFrom) continue;
        ids.push(id);
        stored.push(mine ? laidOver(row, mine) : row);
      }
      const named = new Set([
        ...Object.keys(sample),
        ...('changedFrom' in columns ? ['changedFrom'] : []),
      ]);
      const replaced = [...named]
        .filter((name) => name !== 'id' && !lasting.includes(name))
        .map((name) => quoteName(column(name).name))
        .map((each) => `${each} = excluded.${each}`);
      await insert(writer, ids, stored, `ON CONFLICT (id) DO UPDATE SET ${replaced}`);
    },
  };

  function keyOf(row: NewRow<Table>, by: string[] = match) {
    return by.map((name) => row[name as keyof Row<Table>]).join('\n');
  }

  function isNamed(row: NewRow<Table>, by: string[] = match) {
    return by.every((name) => row[name as keyof Row<Table>]);
  }

  /** Local ids by the back end's name of the record; the first row wins where there are several. */
  async function knownIds(
    reader: Reader,
    rows: NewRow<Table>[],
    by: string[] = match,
  ): Promise<Map<string, string>> {
    const named = rows.filter((row) => isNamed(row, by));
    if (named.length === 0) return new Map();
    const matching = by.map((name) =>
      isAmong(
        column(name),
        named.map((row) => row[name as keyof Row<Table>]),
      ),
    );
    const found = await ask(
      ['id', ...by.map((name) => quoteName(column(name).name))],
      sql`WHERE ${and(...matching)} ORDER BY rowid DESC`,
      reader,
    );
    return new Map(found.map(([id, ...key]) => [key.join('\n'), id as string]));
  }
}

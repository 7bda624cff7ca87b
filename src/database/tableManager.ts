import { and, eq, getTableColumns, getTableName, inArray, type SQL, sql } from 'drizzle-orm';
import type { SQLiteColumn, SQLiteTable } from 'drizzle-orm/sqlite-core';
import { database, type Reader, type Writer } from './database';
import { encode } from './encode';

/** SQLite binds this many values in one statement. */
const MAX_VALUES = 32_000;

/** Any table whose rows the back end knows by a number. */
export type SyncedTable = SQLiteTable & { id: SQLiteColumn; sv_id: SQLiteColumn };
export type Row<Table extends SQLiteTable> = Table['$inferSelect'];
/** Columns that are left out take their empty value. */
export type NewRow<Table extends SQLiteTable> = Partial<Row<Table>>;
/** New values for the row with this local id. */
export type Patch<Table extends SQLiteTable> = { id: string } & NewRow<Table>;

interface Options<Table extends SQLiteTable> {
  /** The columns that name a record of the back end; its number alone unless said otherwise. */
  match?: (keyof Row<Table> & string)[];
  /** Marks rows whose change still waits to be sent: what is pulled leaves them alone. */
  changedHere?: SQL;
}

const creationOrder = sql`rowid`;
const identifier = (name: string) => `"${name}"`;

function* chunks<Item>(items: Item[], size: number) {
  for (let start = 0; start < items.length; start += size) yield items.slice(start, start + size);
}

/**
 * Reads and writes one table. Rows come in the order in which they were created. What changes rows
 * takes the `writer` of a transaction, so that callers decide what belongs together.
 */
export function tableManager<Table extends SyncedTable>(
  table: Table,
  { match = ['sv_id'], changedHere }: Options<Table> = {},
) {
  const columns = getTableColumns(table) as Record<string, SQLiteColumn>;
  const column = (name: string) => columns[name] as SQLiteColumn;
  const name = identifier(getTableName(table));

  const where = (condition?: SQL, reader: Reader = database.read) =>
    reader.select().from(table).where(condition).orderBy(creationOrder) as unknown as Promise<
      Row<Table>[]
    >;

  const first = async (condition: SQL, reader: Reader = database.read) => {
    const rows = await reader.select().from(table).where(condition).orderBy(creationOrder).limit(1);
    return rows[0] as Row<Table> | undefined;
  };

  /** Rows as the values of one statement, in as many statements as they need. */
  async function inBulk(
    writer: Writer,
    rows: Record<string, unknown>[],
    names: string[],
    statement: (values: string) => string,
  ) {
    const placeholders = `(${names.map(() => '?').join(',')})`;
    const used = names.map(column);
    for (const part of chunks(rows, Math.floor(MAX_VALUES / names.length))) {
      const values = part.flatMap((row) =>
        names.map((name, at) => encode(used[at] as SQLiteColumn, row[name])),
      );
      await writer.execute(statement(part.map(() => placeholders).join(',')), values);
    }
  }

  const insertInto = (names: string[]) => (values: string) =>
    `INSERT INTO ${name} (${names.map((each) => identifier(column(each).name)).join(',')}) VALUES ${values}`;

  /** The row with every column that was left out at its empty value. */
  const complete = (row: NewRow<Table>) =>
    Object.fromEntries(
      Object.entries(columns).map(([name, { defaultFn }]) => [
        name,
        row[name as keyof Row<Table>] ?? defaultFn?.() ?? null,
      ]),
    );

  return {
    table,
    where,
    first,
    all: () => where(),
    byLocalId: (id: string, reader?: Reader) => first(eq(table.id, id), reader),
    byServerId: (id: number, reader?: Reader) => first(eq(table.sv_id, id), reader),
    /** Rows that exist only on this phone. */
    waiting: (reader?: Reader) => where(eq(table.sv_id, 0), reader),

    /** Adds rows and gives them back as they were stored, with their local ids. */
    async insert(writer: Writer, rows: NewRow<Table>[]): Promise<Row<Table>[]> {
      const whole = rows.map(complete);
      const names = Object.keys(columns);
      await inBulk(writer, whole, names, insertInto(names));
      return whole as Row<Table>[];
    },

    /** The same values for every row that meets the condition. */
    async patch(writer: Writer, condition: SQL, values: NewRow<Table>): Promise<void> {
      await writer
        .update(table)
        .set(values as Table['$inferInsert'])
        .where(condition);
    },

    /** Each row its own values; every patch names the same columns. */
    async patchEach(writer: Writer, patches: Patch<Table>[]): Promise<void> {
      const [sample] = patches;
      if (!sample) return;
      const names = ['id', ...Object.keys(sample).filter((name) => name !== 'id')];
      const set = names
        .slice(1)
        .map((name, at) => `${identifier(column(name).name)} = given.column${at + 2}`);
      await inBulk(
        writer,
        patches,
        names,
        (values) =>
          `UPDATE ${name} SET ${set.join(', ')} FROM (VALUES ${values}) AS given WHERE ${name}.id = given.column1`,
      );
    },

    /**
     * Stores records of the back end: known ones are replaced in the columns that `rows` name, new
     * ones added. A row that was changed here and not yet sent keeps its change.
     */
    async storePulled(writer: Writer, rows: NewRow<Table>[]): Promise<void> {
      const [sample] = rows;
      if (!sample) return;
      const known = await knownIds(writer, rows);
      const kept = new Set(changedHere ? await idsWhere(writer, changedHere) : []);
      const stored: Record<string, unknown>[] = [];
      for (const row of rows) {
        const key = keyOf(row);
        const whole = complete({ ...row, id: known.get(key) });
        // A record that comes twice replaces its first appearance.
        known.set(key, whole.id as string);
        if (!kept.has(whole.id as string)) stored.push(whole);
      }
      const replaced = Object.keys(sample)
        .filter((name) => name !== 'id')
        .map((name) => identifier(column(name).name));
      const names = Object.keys(columns);
      const insert = insertInto(names);
      await inBulk(
        writer,
        stored,
        names,
        (values) =>
          `${insert(values)} ON CONFLICT (id) DO UPDATE SET ${replaced.map((each) => `${each} = excluded.${each}`).join(', ')}`,
      );
    },
  };

  function keyOf(row: NewRow<Table>) {
    return match.map((name) => row[name]).join('\n');
  }

  async function idsWhere(reader: Reader, condition: SQL): Promise<string[]> {
    const rows = await reader
      .select({ id: table.id })
      .from(table as SQLiteTable)
      .where(condition);
    return rows.map(({ id }) => id as string);
  }

  /** Local ids by the back end's name of the record; the first row wins where there are several. */
  async function knownIds(reader: Reader, rows: NewRow<Table>[]): Promise<Map<string, string>> {
    const known = new Map<string, string>();
    const matching = Object.fromEntries(match.map((name) => [name, column(name)]));
    for (const part of chunks(rows, Math.floor(MAX_VALUES / match.length))) {
      const found = await reader
        .select({ ...matching, id: table.id })
        .from(table as SQLiteTable)
        .where(
          and(
            ...match.map((name) =>
              inArray(column(name), [...new Set(part.map((row) => row[name]))]),
            ),
          ),
        )
        .orderBy(creationOrder);
      for (const row of found) {
        const key = keyOf(row as NewRow<Table>);
        if (!known.has(key)) known.set(key, row.id as string);
      }
    }
    return known;
  }
}

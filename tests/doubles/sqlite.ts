import type { StatementSync } from 'node:sqlite';
import { setImmediate } from 'node:timers/promises';
import { preparedStatements } from '../../src/platform/preparedStatements';
import type { OpenSqlite } from '../../src/platform/sqlite';
import type { SqlValue } from '../../src/platform/sqlValue';
import { hardware } from '../helpers/hardware';

export type { SqliteConnection } from '../../src/platform/sqlite';

/** Here values reach SQLite one by one faster than as a text. */
const ROWS_AT_ONCE = 50;

/** On a device others come in between any two statements, and it may die there. */
async function turn() {
  await setImmediate();
  await hardware.stepOrHang();
}

export const openSqlite: OpenSqlite = async (name) => {
  const database = hardware.database(name);
  // An application that was killed in the middle of a write left it unfinished.
  if (database.isTransaction) database.exec('ROLLBACK');
  const statements = preparedStatements<StatementSync>(
    async (sql) => database.prepare(sql),
    async () => {},
  );
  /** SQLite tidies up by itself after a write, unless it is told not to. */
  const tidiesUp = (script: string) =>
    script === 'PRAGMA wal_checkpoint' ||
    (script === 'COMMIT' &&
      database.prepare('PRAGMA wal_autocheckpoint').get()?.wal_autocheckpoint !== 0);
  const all = (sql: string, parameters: SqlValue[], asArrays: boolean) =>
    statements.use(sql, async (statement) => {
      await turn();
      hardware.throwIfReadFails('databases');
      statement.setReturnArrays(asArrays);
      return statement.all(...parameters) as unknown[];
    });
  return {
    async exec(script) {
      await turn();
      database.exec(script);
      // A browser breaks off there, whatever is stored by then.
      if (hardware.current.isDiskFull && tidiesUp(script)) throw new Error('The disk is full');
    },
    rows: (sql, parameters = []) => all(sql, parameters, true) as Promise<SqlValue[][]>,
    records: (sql, parameters = []) =>
      all(sql, parameters, false) as Promise<Record<string, SqlValue>[]>,
    async runOver(rows, statement) {
      const row = `(${rows[0]?.map(() => '?')})`;
      for (let at = 0; at < rows.length; at += ROWS_AT_ONCE) {
        const some = rows.slice(at, at + ROWS_AT_ONCE);
        const values = `VALUES ${some.map(() => row)}`;
        await statements.use(statement(values), async (ready) => {
          await turn();
          ready.run(...some.flat());
        });
      }
    },
    async close() {},
  };
};

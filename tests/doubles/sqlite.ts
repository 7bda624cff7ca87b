import type { StatementSync } from 'node:sqlite';
import { setImmediate } from 'node:timers/promises';
import type { OpenSqlite } from '../../src/platform/sqlite';
import type { SqlValue } from '../../src/platform/sqlValue';
import { createStatementCache } from '../../src/platform/statementCache';
import { hardware } from '../helpers/hardware';

export type { SqliteConnection } from '../../src/platform/sqlite';

/** Rows per INSERT. In Node.js, binding single values is faster than passing all rows as one JSON text. */
const ROWS_PER_STATEMENT = 50;

/** Runs before each statement: lets other work continue, as on a device, and counts a step of `killAfter`. */
async function beforeStatement() {
  await setImmediate();
  await hardware.stepOrHang();
}

export const openSqlite: OpenSqlite = async (name) => {
  const database = hardware.database(name);
  // If the app was killed during a transaction, the connection still has it open.
  if (database.isTransaction) database.exec('ROLLBACK');
  const statements = createStatementCache<StatementSync>(
    async (sql) => database.prepare(sql),
    async () => {},
  );
  /** Returns whether `script` runs a checkpoint. COMMIT does so unless automatic checkpoints are off. */
  const runsCheckpoint = (script: string) =>
    script === 'PRAGMA wal_checkpoint' ||
    (script === 'COMMIT' &&
      database.prepare('PRAGMA wal_autocheckpoint').get()?.wal_autocheckpoint !== 0);
  const all = (sql: string, parameters: SqlValue[], asArrays: boolean) =>
    statements.use(sql, async (statement) => {
      await beforeStatement();
      hardware.throwIfReadFails('databases');
      statement.setReturnArrays(asArrays);
      return statement.all(...parameters) as unknown[];
    });
  return {
    async exec(script) {
      await beforeStatement();
      database.exec(script);
      // In a browser, a full disk makes the checkpoint fail after the data has been committed.
      if (hardware.current.isDiskFull && runsCheckpoint(script))
        throw new Error('The disk is full');
    },
    rows: (sql, parameters = []) => all(sql, parameters, true) as Promise<SqlValue[][]>,
    records: (sql, parameters = []) =>
      all(sql, parameters, false) as Promise<Record<string, SqlValue>[]>,
    async runOver(rows, statement) {
      const row = `(${rows[0]?.map(() => '?')})`;
      for (let start = 0; start < rows.length; start += ROWS_PER_STATEMENT) {
        const batch = rows.slice(start, start + ROWS_PER_STATEMENT);
        const values = `VALUES ${batch.map(() => row)}`;
        await statements.use(statement(values), async (prepared) => {
          await beforeStatement();
          prepared.run(...batch.flat());
        });
      }
    },
    async close() {},
  };
};

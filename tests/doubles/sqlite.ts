import type { StatementSync } from 'node:sqlite';
import { setImmediate } from 'node:timers';
import type { OpenSqlite } from '../../src/platform/sqlite';
import type { SqlValue } from '../../src/platform/sqlValueType';
import { createStatementCache } from '../../src/platform/statementCache';
import { hardware } from '../helpers/simulatedPhoneHardware';

export type { SqliteConnection } from '../../src/platform/sqlite';

/**
 * Number of rows that one INSERT statement adds. In Node.js, binding single values is faster than
 * passing all rows as one JSON text.
 */
const ROWS_PER_STATEMENT = 50;

const waiting: (() => void)[] = [];

/**
 * Runs before each SQL statement. Lets other work of the app continue, as on a real phone, and
 * counts a database access for `killAfter`, by which tests simulate that the app is killed.
 * Statements that were started together run in reverse order, because phones run them in any order.
 */
async function beforeStatement() {
  await new Promise<void>((resolve) => {
    waiting.push(resolve);
    if (waiting.length > 1) return;
    setImmediate(() => {
      for (const start of waiting.splice(0).reverse()) start();
    });
  });
  await hardware.stepOrHang();
}

export const openSqlite: OpenSqlite = async (name) => {
  const database = hardware.database(name);
  // If the simulated app was killed during a transaction, this transaction is still open.
  if (database.isTransaction) database.exec('ROLLBACK');
  const statements = createStatementCache<StatementSync>(
    async (sql) => database.prepare(sql),
    async () => {},
  );
  /**
   * Returns whether an SQL script runs a checkpoint, which copies changes from SQLite's log to the
   * database file. COMMIT does so unless automatic checkpoints are off.
   */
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
      // Simulates a full disk in a browser: the data is committed, but SQLite then fails to copy it
      // from its log to the database file.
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

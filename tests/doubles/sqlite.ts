import { setImmediate } from 'node:timers/promises';
import { recent } from '../../src/platform/recent';
import type { OpenSqlite, SqlValue } from '../../src/platform/sqlite';
import { hardware } from '../hardware';

export type { SqliteConnection, SqlValue } from '../../src/platform/sqlite';

/** On a device others come in between any two statements, and it may die there. */
async function turn() {
  await setImmediate();
  await hardware.alive();
}

export const openSqlite: OpenSqlite = async (name) => {
  const database = hardware.database(name);
  // An application that was killed in the middle of a write left it unfinished.
  if (database.isTransaction) database.exec('ROLLBACK');
  const statements = recent(
    50,
    (sql) => database.prepare(sql),
    () => {},
  );
  return {
    async exec(script) {
      await turn();
      database.exec(script);
    },
    async rows(sql, parameters = []) {
      await turn();
      const statement = database.prepare(sql);
      statement.setReturnArrays(true);
      return statement.all(...parameters) as unknown as SqlValue[][];
    },
    async runEach(sql, parameters) {
      const statement = statements.get(sql);
      for (const values of parameters) {
        await turn();
        statement.run(...values);
      }
    },
    async records(sql, parameters = []) {
      await turn();
      return database.prepare(sql).all(...parameters) as Record<string, SqlValue>[];
    },
    async close() {},
  };
};

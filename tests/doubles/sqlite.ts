import type { OpenSqlite, SqlValue } from '../../src/platform/sqlite';
import { hardware } from '../hardware';

export type { SqliteConnection, SqlValue } from '../../src/platform/sqlite';

export const openSqlite: OpenSqlite = async (name) => {
  const database = hardware.database(name);
  // An application that was killed in the middle of a write left it unfinished.
  if (database.isTransaction) database.exec('ROLLBACK');
  return {
    async rows(sql, parameters = []) {
      const statement = database.prepare(sql);
      statement.setReturnArrays(true);
      return statement.all(...parameters) as unknown as SqlValue[][];
    },
    async runEach(sql, parameters) {
      const statement = database.prepare(sql);
      for (const values of parameters) statement.run(...values);
    },
    async records(sql, parameters = []) {
      return database.prepare(sql).all(...parameters) as Record<string, SqlValue>[];
    },
    async close() {},
  };
};

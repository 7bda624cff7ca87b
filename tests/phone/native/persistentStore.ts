import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { makeFolder, state } from '../device/phoneState';

/**
 * Key-value store in a SQLite file of the phone's folder, so that its data survives a restart of
 * the app.
 */
export function createPersistentStore(fileName: string) {
  const database = new DatabaseSync(join(makeFolder(), `${fileName}.sqlite`));
  database.exec(`PRAGMA synchronous = OFF;
    CREATE TABLE IF NOT EXISTS entries (name TEXT PRIMARY KEY, text TEXT NOT NULL)`);
  const get = database.prepare('SELECT text FROM entries WHERE name = ?');
  const set = database.prepare('INSERT OR REPLACE INTO entries VALUES (?, ?)');
  const remove = database.prepare('DELETE FROM entries WHERE name = ?');
  const all = database.prepare('SELECT name, length(text) AS size FROM entries');
  return {
    get: (name: string) => (get.get(name)?.text as string | undefined) ?? null,
    set(name: string, text: string) {
      if (state.isFull) throw new Error('No space left on device');
      set.run(name, text);
    },
    remove: (name: string) => void remove.run(name),
    names: () => all.all().map(({ name }) => String(name)),
    size: () => all.all().reduce((sum, { size }) => sum + Number(size), 0),
  };
}

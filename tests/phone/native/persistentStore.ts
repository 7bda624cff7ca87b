import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { makeFolder } from '../device/phoneState';

/** Names with their texts, which are there again when the application was ended and started anew. */
export function persistentStore(area: string) {
  const database = new DatabaseSync(join(makeFolder(), `${area}.sqlite`));
  database.exec(`PRAGMA synchronous = OFF;
    CREATE TABLE IF NOT EXISTS kept (name TEXT PRIMARY KEY, text TEXT NOT NULL)`);
  const get = database.prepare('SELECT text FROM kept WHERE name = ?');
  const set = database.prepare('INSERT OR REPLACE INTO kept VALUES (?, ?)');
  const remove = database.prepare('DELETE FROM kept WHERE name = ?');
  const all = database.prepare('SELECT name, length(text) AS size FROM kept');
  return {
    get: (name: string) => (get.get(name)?.text as string | undefined) ?? null,
    set: (name: string, text: string) => void set.run(name, text),
    remove: (name: string) => void remove.run(name),
    names: () => all.all().map(({ name }) => String(name)),
    size: () => all.all().reduce((sum, { size }) => sum + Number(size), 0),
  };
}

import { mkdtempSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { hardware, newHardware } from '../../tests/helpers/simulatedPhoneHardware';
import { createTableManager } from './createTableManager';
import { database, type Writer } from './database';
import { weaningActivity } from './tables/activityTables';

const weanings = createTableManager(weaningActivity);
const many = Array.from({ length: 500 }, (_, at) => ({ weight: String(at) }));
/**
 * Counts the weanings. The function is async because a Drizzle query starts only when it is
 * awaited.
 */
const count = async () => database.read.$count(weaningActivity);

beforeEach(async () => {
  await database.open();
  await database.clear();
});

test('a read during a write waits for it', async () => {
  const counts: Promise<number>[] = [];
  const saving = database.write(async (writer) => {
    await weanings.insert(writer, many);
    await weanings.insert(writer, many);
  });
  for (let time = 0; time < 100; time++) {
    counts.push(count());
    await null;
  }
  await saving;
  expect(new Set(await Promise.all(counts))).toEqual(new Set([1000]));

  const failing = database.write(async (writer) => {
    await writer.delete(weaningActivity);
    throw new Error('disk full');
  });
  const countDuringWrite = count();
  await expect(failing).rejects.toThrow('disk full');
  expect(await countDuringWrite).toBe(1000);
});

test('a failed statement rolls back the statements that run in parallel', async () => {
  const work = (writer: Writer) =>
    Promise.all([weanings.insert(writer, many), writer.rows('SELECT nonsense')]);
  await expect(database.write(work)).rejects.toThrow('nonsense');
  expect(await count()).toBe(0);
});

test('a write succeeds if the disk is full only after its commit', async () => {
  const warned = jest.spyOn(console, 'warn').mockImplementation();
  hardware.current.isDiskFull = true;
  await database.write((writer) => weanings.insert(writer, many));
  expect(await count()).toBe(500);
  hardware.current.isDiskFull = false;
  warned.mockRestore();
});

test('the write-ahead log is copied into the database file and does not grow without limit', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'ranch-'));
  const file = new DatabaseSync(join(folder, 'ranch.db'));
  file.exec('PRAGMA journal_mode = WAL');
  const before = hardware.current;
  hardware.replace({ ...newHardware(), databases: new Map([['my_database', file]]) });
  await database.open();
  const sizes: number[] = [];
  for (let time = 0; time < 120; time++) {
    await database.write((writer) => weanings.insert(writer, many));
    sizes.push(statSync(join(folder, 'ranch.db-wal')).size);
  }
  expect(statSync(join(folder, 'ranch.db')).size).toBeGreaterThan(6e6);
  expect(Math.max(...sizes)).toBeLessThan(6e6);
  await database.close();
  file.close();
  hardware.replace(before);
  rmSync(folder, { recursive: true });
});

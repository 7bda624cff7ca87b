import { database, type Writer } from '@/database/database';
import { findSqlError } from '@/platform/sqlError';
import { recordedErrors } from '../../../tests/doubles/crashReports';
import { hardware } from '../../../tests/helpers/simulatedPhoneHardware';
import { toErrorMessage } from './toErrorMessage';

const write = (sql: string) => database.write((writer: Writer) => writer.rows(sql, ['Kicks']));

test('database errors have a message for the user, and crash reports contain their SQL', async () => {
  await database.open();
  const file = hardware.database('my_database');
  const exec = file.exec.bind(file);
  file.exec = (text: string) => {
    if (text === 'COMMIT') throw new Error('database or disk is full');
    return exec(text);
  };
  const messages: string[] = [];
  for (const work of [
    () => database.records('SELECT notes FROM nothing'),
    () => write('INSERT INTO nothing VALUES (?)'),
    () => write('UPDATE animal SET notes = ?'),
  ]) {
    await work().catch((failure: unknown) => messages.push(toErrorMessage(failure)));
  }
  expect(messages).toEqual([
    'These records could not be read. They are still on this device: please try again.',
    'Not saved: this device could not store it. Check its free space and try again.',
    'Not saved: this device is out of space. Make some room and try again.',
  ]);
  expect(recordedErrors.map((failure) => findSqlError(failure)?.sql)).toEqual([
    'SELECT notes FROM nothing',
    'INSERT INTO nothing VALUES (?)',
    'COMMIT',
  ]);
});

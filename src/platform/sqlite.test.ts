import { DatabaseSync } from 'node:sqlite';
import { convertRowsToJson } from './jsonForBulkInsert';
import { createStatementCache } from './statementCache';

test('rows stay the same when they are passed as one JSON text', () => {
  const different = [
    ['', "it's", 'a "b" \\ c\n', null],
    ['12', 'null', 'Höhe 𝄞', 0],
    [1_700_000_000_000, 0.1 + 0.2, -32.12345678901234, 5e-324],
  ];
  const pens = Array.from({ length: 90 }, (_, at) => [
    at,
    at < 40 ? 'north' : null,
    'a "b"',
    at / 8,
  ]);
  for (const rows of [different, pens, pens.slice(0, 1)]) {
    const { text, select } = convertRowsToJson(rows);
    const read = new DatabaseSync(':memory:').prepare(select);
    read.setReturnArrays(true);
    expect(read.all(text)).toEqual(rows);
  }
});

test('parallel calls get separate statements, and a failed statement is not used again', async () => {
  let prepared = 0;
  const finalized: number[] = [];
  const statements = createStatementCache(
    async () => ++prepared,
    async (statement) => finalized.push(statement),
  );
  const use = () => statements.use('SELECT 1', async (statement) => statement);
  expect(await Promise.all([use(), use()])).toEqual([1, 2]);
  expect(finalized).toEqual([1]);
  const failing = statements.use('SELECT 1', async () => Promise.reject(new Error('busy')));
  await expect(failing).rejects.toThrow('busy');
  expect(finalized).toEqual([1, 2]);
  expect(await use()).toBe(3);
});

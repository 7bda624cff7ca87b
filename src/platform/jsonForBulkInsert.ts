import type { SqlValue } from './sqlValueType';

/**
 * The value of a column is written once for several rows if, on average, it changes at most once in
 * this number of rows.
 */
const ROWS_PER_CHANGE = 10;

/**
 * Returns for each column whether consecutive rows mostly have the same value, for example because
 * the same treatment was recorded for many animals.
 */
function findSharedColumns(rows: SqlValue[][]): boolean[] {
  const [first = []] = rows;
  const changes = first.map(() => 0);
  let previous = first;
  for (const row of rows) {
    for (let column = 0; column < row.length; column++) {
      if (row[column] !== previous[column]) changes[column] = (changes[column] as number) + 1;
    }
    previous = row;
  }
  return changes.map((count) => count * ROWS_PER_CHANGE <= rows.length);
}

/**
 * Converts many database rows to one JSON text, and returns it with the SELECT statement that reads
 * the rows from it. Passing each value to SQLite separately would take longer than storing the
 * rows. Values that consecutive rows have in common are written only once.
 */
export function convertRowsToJson(rows: SqlValue[][]): { text: string; select: string } {
  const isShared = findSharedColumns(rows);
  const columnIndexes = [...isShared.keys()];
  const shared = columnIndexes.filter((index) => isShared[index]);
  const varying = columnIndexes.filter((index) => !isShared[index]);
  const pick = (row: SqlValue[], indexes: number[]) =>
    indexes.map((index) => row[index] as SqlValue);

  const groups: [SqlValue[], SqlValue[][]][] = [];
  let first: SqlValue[] | undefined;
  for (const row of rows) {
    const groupStart = first;
    if (!groupStart || shared.some((index) => row[index] !== groupStart[index])) {
      first = row;
      groups.push([pick(row, shared), []]);
    }
    groups.at(-1)?.[1].push(pick(row, varying));
  }

  const sharedColumns = shared.map(
    (index, position) => `value ->> '$[0][${position}]' AS column${index + 1}`,
  );
  const columns = columnIndexes.map((index) =>
    isShared[index]
      ? `part.column${index + 1}`
      : `one.value ->> ${varying.indexOf(index)} AS column${index + 1}`,
  );
  return {
    text: JSON.stringify(groups),
    select: `WITH part AS MATERIALIZED (
        SELECT ${[...sharedColumns, "jsonb_extract(value, '$[1]') AS rows"]} FROM jsonb_each(?)
      ) SELECT ${columns} FROM part, jsonb_each(part.rows) AS one WHERE true`,
  };
}

import type { SqlValue } from './sqlValue';

/** A column is shared when it changes no more often than once in so many rows. */
const SHARED = 10;

/** Whether each column mostly stays the same from row to row, as when a whole pen is treated. */
function areShared(rows: SqlValue[][]): boolean[] {
  const [first = []] = rows;
  const changes = first.map(() => 0);
  let before = first;
  for (const row of rows) {
    for (let column = 0; column < row.length; column++) {
      if (row[column] !== before[column]) changes[column] = (changes[column] as number) + 1;
    }
    before = row;
  }
  return changes.map((count) => count * SHARED <= rows.length);
}

/**
 * Many rows of values as one text, and the select that reads them: handing them to the device one by
 * one takes longer than storing them. Rows that follow each other tell only once what they share.
 */
export function rowsAsJson(rows: SqlValue[][]): { text: string; select: string } {
  const isShared = areShared(rows);
  const places = [...isShared.keys()];
  const shared = places.filter((place) => isShared[place]);
  const own = places.filter((place) => !isShared[place]);
  const pick = (row: SqlValue[], from: number[]) => from.map((place) => row[place] as SqlValue);

  const parts: [SqlValue[], SqlValue[][]][] = [];
  let first: SqlValue[] | undefined;
  for (const row of rows) {
    const begun = first;
    if (!begun || shared.some((place) => row[place] !== begun[place])) {
      first = row;
      parts.push([pick(row, shared), []]);
    }
    parts.at(-1)?.[1].push(pick(row, own));
  }

  const ofPart = shared.map((place, at) => `value ->> '$[0][${at}]' AS column${place + 1}`);
  const columns = places.map((place) =>
    isShared[place]
      ? `part.column${place + 1}`
      : `one.value ->> ${own.indexOf(place)} AS column${place + 1}`,
  );
  return {
    text: JSON.stringify(parts),
    select: `WITH part AS MATERIALIZED (
        SELECT ${[...ofPart, "jsonb_extract(value, '$[1]') AS rows"]} FROM jsonb_each(?)
      ) SELECT ${columns} FROM part, jsonb_each(part.rows) AS one WHERE true`,
  };
}

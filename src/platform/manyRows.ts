import type { SqlValue } from './sqlite';

/**
 * Many rows of values as one text, and the select that reads them: handing them to the device one by
 * one takes longer than storing them.
 */
export const manyRows = (rows: SqlValue[][]) => ({
  text: JSON.stringify(rows),
  select: `SELECT ${rows[0]?.map((_, at) => `value ->> ${at} AS column${at + 1}`)} FROM jsonb_each(?) WHERE true`,
});

import { z } from 'zod';

/** The forms in which values travel; a value in another form is refused. */

const momentOf = (text: string) => Date.parse(text.endsWith('Z') ? text : `${text}Z`);

/** There is no 30 February, though the parser makes a day in March of it. */
const isInCalendar = (text: string) => {
  const moment = momentOf(text);
  return !Number.isNaN(moment) && new Date(moment).toISOString().startsWith(text.slice(0, 19));
};

const written = (pattern: RegExp, as: string) =>
  z
    .string()
    .regex(pattern, `must be written as ${as}`)
    .refine(isInCalendar, 'is no date of the calendar');

/** A moment: UTC with milliseconds. */
export const utcTime = written(
  /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/,
  '"2026-05-31T14:05:00.000Z"',
);

/** A day of the phone's calendar; it carries no zone, or it would shift. */
export const day = written(/^\d{4}-\d\d-\d\dT00:00:00$/, '"2026-05-31T00:00:00"');

/** A clock time without zone; each field says whose clock. */
export const localTime = written(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d$/, '"2026-05-31T14:05:00"');

/** How far a phone knows the ranch: a moment, or a UTC clock time cut to seconds. */
export const watermark = written(
  /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(\.\d{1,3})?Z?$/,
  '"2026-05-31T14:05:00Z" or without the "Z"',
).transform(momentOf);

export const emptyText = z.literal('');

export const id = z.int().positive();
export const ids = z.array(id);

export const text = z.string();

/** A number as a person types it, thousands commas included. */
export const numberWithCommas = z
  .string()
  .regex(/^(\d[\d,]*(\.\d*)?|\.\d+)?$/, 'must be a number written in digits');

/** A number as text, without commas. */
export const numberText = z.string().regex(/^(\d+(\.\d*)?)?$/, 'must be a number without commas');

export const frontendBatchId = z.string().min(1);

/** A whole number in a query. */
const count = z.coerce.number().int().positive();

export const pagingFields = { PerPage: count, PageNo: count.default(1) };
export const sortFields = (by: string) => ({
  SortBy: z.literal(by),
  SortDirection: z.literal('0'),
});

/** "1,250.5" or 1250.5 or nothing, as a number. */
export const toNumber = (value: string | number | null | undefined) =>
  Number(String(value ?? '').replaceAll(',', '')) || 0;

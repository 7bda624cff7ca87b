import { z } from 'zod';

/** Parses a time without time zone as UTC. */
const parseUtc = (text: string) => Date.parse(text.endsWith('Z') ? text : `${text}Z`);

/** `Date.parse` accepts 30 February and returns a day in March, so such dates are rejected here. */
const isExistingDate = (text: string) => {
  const timestamp = parseUtc(text);
  return (
    !Number.isNaN(timestamp) && new Date(timestamp).toISOString().startsWith(text.slice(0, 19))
  );
};

const dateTime = (pattern: RegExp, example: string) =>
  z
    .string()
    .regex(pattern, `must be written as ${example}`)
    .refine(isExistingDate, 'must be an existing date');

export const utcTime = dateTime(
  /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d\.\d{3}Z$/,
  '"2026-05-31T14:05:00.000Z"',
);

/**
 * Schema for a calendar day. The day has no time zone, so that it is the same day for all users.
 */
export const day = dateTime(/^\d{4}-\d\d-\d\dT00:00:00$/, '"2026-05-31T00:00:00"');

/**
 * Schema for a date and time without a time zone. Some request fields contain UTC, others the
 * phone's local time.
 */
export const localDateTime = dateTime(/^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d$/, '"2026-05-31T14:05:00"');

/**
 * Schema for a watermark: the time up to which a phone has pulled all changes. The time is in UTC,
 * with or without the "Z", and is parsed to a timestamp.
 */
export const watermark = dateTime(
  /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(\.\d{1,3})?Z?$/,
  '"2026-05-31T14:05:00Z" or without the "Z"',
).transform(parseUtc);

export const onlyEmptyText = z.literal('');

export const id = z.int().positive();
export const ids = z.array(id);

export const text = z.string();

/** Schema for a number as users type it, such as "1,250.5". An empty text is valid. */
export const numberWithCommasSchema = z
  .string()
  .regex(/^(\d[\d,]*(\.\d*)?|\.\d+)?$/, 'must be a number written in digits');

/** Schema for a number that is sent as text without commas. An empty text is valid. */
export const numberWithoutCommasSchema = z
  .string()
  .regex(/^(\d+(\.\d*)?)?$/, 'must be a number without commas');

/** Schema for a positive whole number in a query string. */
const positiveInteger = z.coerce.number().int().positive();

export const pagingFields = { PerPage: positiveInteger, PageNo: positiveInteger.default(1) };
export const createSortFieldSchemas = (column: string) => ({
  SortBy: z.literal(column),
  SortDirection: z.literal('0'),
});

/**
 * Converts a number or a text such as "1,250.5" to a number. Missing and invalid values become 0.
 */
export const toNumberOrZero = (value: string | number | null | undefined) =>
  Number(String(value ?? '').replaceAll(',', '')) || 0;

export const frontendBatchId = z.string().min(1);

import { and as drizzleAnd, or as drizzleOr, type SQL } from 'drizzle-orm';

/**
 * The first SQL condition is required: without any condition, an UPDATE or DELETE would affect
 * every row.
 */
type Combine = (first: SQL, ...others: (SQL | undefined)[]) => SQL;

export const and = drizzleAnd as Combine;
export const or = drizzleOr as Combine;

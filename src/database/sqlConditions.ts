import { and as drizzleAnd, or as drizzleOr, type SQL } from 'drizzle-orm';

/**
 * Combines SQL conditions. The first condition is required, because an UPDATE or DELETE without any
 * condition would affect every row.
 */
type Combine = (first: SQL, ...others: (SQL | undefined)[]) => SQL;

export const and = drizzleAnd as Combine;
export const or = drizzleOr as Combine;

import type { SQL } from 'drizzle-orm';
import * as drizzle from 'drizzle-orm';

/** Conditions of which one at least is there, so that nobody changes or deletes every row by mistake. */
type Joined = (first: SQL, ...others: (SQL | undefined)[]) => SQL;

export const and = drizzle.and as Joined;
export const or = drizzle.or as Joined;

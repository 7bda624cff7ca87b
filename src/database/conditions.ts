import { and as all, or as any, type SQL } from 'drizzle-orm';

/** The first condition is always there, so that nobody changes or deletes every row by mistake. */
type Joined = (first: SQL, ...others: (SQL | undefined)[]) => SQL;

export const and = all as Joined;
export const or = any as Joined;

/** SQLite could not do what it was told; `sql` holds no values. */
export class SqlError extends Error {
  name = 'SqlFailure';
  /** It happened in a write, of which nothing is stored. */
  rolledBack = false;

  constructor(
    readonly sql: string,
    cause: unknown,
  ) {
    super(cause instanceof Error ? cause.message : String(cause), { cause });
  }
}

/** The one that another failure was caused by. */
export function findSqlError(failure: unknown): SqlError | undefined {
  if (failure instanceof SqlError) return failure;
  return failure instanceof Error ? findSqlError(failure.cause) : undefined;
}

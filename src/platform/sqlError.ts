/** Thrown if SQLite can't run a statement. `sql` is the statement without its values. */
export class SqlError extends Error {
  name = 'SqlError';
  /** True if the statement was part of a write transaction, which was rolled back. */
  rolledBack = false;

  constructor(
    readonly sql: string,
    cause: unknown,
  ) {
    super(cause instanceof Error ? cause.message : String(cause), { cause });
  }
}

/** Returns the `SqlError` that caused another error, if there is one. */
export function findSqlError(error: unknown): SqlError | undefined {
  if (error instanceof SqlError) return error;
  return error instanceof Error ? findSqlError(error.cause) : undefined;
}

/**
 * Thrown if SQLite can't run an SQL statement. `sql` is the text of the statement, without the
 * user's data.
 */
export class SqlError extends Error {
  name = 'SqlError';
  /**
   * True if the failed SQL statement was part of a transaction. All changes of that transaction
   * were undone.
   */
  rolledBack = false;

  constructor(
    readonly sql: string,
    cause: unknown,
  ) {
    super(cause instanceof Error ? cause.message : String(cause), { cause });
  }
}

/** If an error was caused by a failed SQL statement, returns the `SqlError` of that statement. */
export function findSqlError(error: unknown): SqlError | undefined {
  if (error instanceof SqlError) return error;
  return error instanceof Error ? findSqlError(error.cause) : undefined;
}

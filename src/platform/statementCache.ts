/** Maximum number of prepared SQL statements that the app keeps for later use. */
const MAX_CACHED = 100;

/**
 * Keeps prepared SQL statements for later use, because preparing a statement often takes longer
 * than running it.
 */
export function createStatementCache<Statement>(
  prepare: (sql: string) => Promise<Statement>,
  finalize: (statement: Statement) => Promise<unknown>,
) {
  const cache = new Map<string, Statement>();
  const release = (statement: Statement) => finalize(statement).catch(() => {});

  function store(sql: string, statement: Statement) {
    const duplicate = cache.get(sql);
    if (duplicate) void release(duplicate);
    cache.delete(sql);
    cache.set(sql, statement);
    if (cache.size <= MAX_CACHED) return;
    const [oldest] = cache;
    if (!oldest) return;
    cache.delete(oldest[0]);
    void release(oldest[1]);
  }

  return {
    /**
     * Calls `work` with a prepared SQL statement. Two calls at the same time never get the same
     * statement, because they would take each other's rows.
     */
    async use<Result>(sql: string, work: (statement: Statement) => Promise<Result>) {
      const statement = cache.get(sql) ?? (await prepare(sql));
      cache.delete(sql);
      try {
        const result = await work(statement);
        store(sql, statement);
        return result;
      } catch (error) {
        await release(statement);
        throw error;
      }
    },
    clear() {
      for (const statement of cache.values()) void release(statement);
      cache.clear();
    },
  };
}

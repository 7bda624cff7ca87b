/** Reading a statement often takes the device longer than running it. */
const KEPT = 100;

/** Keeps what was prepared last for whoever needs the same statement again. */
export function preparedStatements<Statement>(
  prepare: (sql: string) => Promise<Statement>,
  finalize: (statement: Statement) => Promise<unknown>,
) {
  const idle = new Map<string, Statement>();
  const letGo = (statement: Statement) => finalize(statement).catch(() => {});

  function keep(sql: string, statement: Statement) {
    const other = idle.get(sql);
    if (other) void letGo(other);
    idle.delete(sql);
    idle.set(sql, statement);
    if (idle.size <= KEPT) return;
    const [oldest] = idle;
    if (!oldest) return;
    idle.delete(oldest[0]);
    void letGo(oldest[1]);
  }

  return {
    /** Two at once have one each, since the second would take the first one's rows. */
    async use<Result>(sql: string, work: (statement: Statement) => Promise<Result>) {
      const statement = idle.get(sql) ?? (await prepare(sql));
      idle.delete(sql);
      try {
        const result = await work(statement);
        keep(sql, statement);
        return result;
      } catch (error) {
        await letGo(statement);
        throw error;
      }
    },
    clear() {
      for (const statement of idle.values()) void letGo(statement);
      idle.clear();
    },
  };
}

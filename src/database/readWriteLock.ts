/**
 * Who may use the one connection: a write has it alone, reads go side by side. Everybody comes in
 * the order of asking, so a read sees each write that was asked for before it, whole.
 */
export function readWriteLock() {
  let writes: Promise<unknown> = Promise.resolve();
  let all = writes;
  const end = (turn: Promise<unknown>) => turn.catch(() => {});
  return {
    read<Result>(work: () => Promise<Result>): Promise<Result> {
      const turn = writes.then(work);
      all = Promise.all([all, end(turn)]);
      return turn;
    },
    write<Result>(work: () => Promise<Result>): Promise<Result> {
      const turn = all.then(work);
      writes = end(turn);
      all = writes;
      return turn;
    },
  };
}

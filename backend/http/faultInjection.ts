/** Something that goes wrong on purpose. */
export interface InjectedFault {
  method?: string;
  /** As in the table of endpoints; a "*" at its end stands for any rest. */
  path: string;
  /** How often it strikes; as long as it is listed, if absent. */
  times?: number;
  /** Only each fifth request of these, for 5. */
  every?: number;
  delayMs?: number;
  /** Answer with this HTTP status, and `body`, in place of doing the work. */
  status?: number;
  body?: unknown;
  /** The work is done all the same, and nobody is told. */
  worked?: true;
  /** The work is done twice: a browser repeats a request by itself when the line breaks on its answer. */
  repeats?: true;
  /** The work is done, but the answer names no more than so many entries of each of its lists. */
  entries?: number;
  /** "request": the connection closes unheard. "answer": the work is done, then the connection closes. */
  drop?: 'request' | 'answer';
}

const firstOf = (value: unknown, entries: number) =>
  Array.isArray(value) ? value.slice(0, entries) : value;

/** A result whose lists name only their first entries. */
export const truncateLists = (result: unknown, entries: number): unknown =>
  result && typeof result === 'object' && !Array.isArray(result)
    ? Object.fromEntries(
        Object.entries(result).map(([member, value]) => [member, firstOf(value, entries)]),
      )
    : firstOf(result, entries);

const slashed = (path: string) => (path.startsWith('/') ? path : `/${path}`);

const covers = (pattern: string, path: string) =>
  pattern.endsWith('*')
    ? path.startsWith(slashed(pattern.slice(0, -1)))
    : slashed(pattern) === path;

export class FaultInjector {
  private list: (InjectedFault & { met: number })[] = [];

  replace(faults: InjectedFault[]) {
    this.list = faults.map((fault) => ({ ...fault, met: 0 }));
  }

  /** The first fault that strikes this request. */
  findFault(method: string, path: string): InjectedFault | undefined {
    const fault = this.list.find((fault) => {
      if (fault.method && fault.method !== method) return false;
      if (fault.times === 0 || !covers(fault.path, path)) return false;
      fault.met += 1;
      return fault.met % (fault.every ?? 1) === 0;
    });
    if (fault?.times) fault.times -= 1;
    return fault;
  }
}

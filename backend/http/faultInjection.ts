/** A fault that the server simulates, so that tests can check how the app reacts. */
export interface InjectedFault {
  method?: string;
  /** Path of the affected endpoint. A "*" at the end matches any rest. */
  path: string;
  /** Number of requests that the fault affects. Without it, all matching requests are affected. */
  times?: number;
  /** With 5, the fault affects only every fifth matching request. */
  every?: number;
  delayMs?: number;
  /** Sends this HTTP status and `body` as the response, and doesn't run the endpoint. */
  status?: number;
  body?: unknown;
  /** Runs the endpoint although `status` and `body` replace its response. */
  worked?: true;
  /** Runs the endpoint twice, as when a browser repeats a request whose response was lost. */
  repeats?: true;
  /** Shortens each list in the response to this number of entries. */
  entries?: number;
  /**
   * Closes the connection: "request" before the endpoint runs, "answer" before the response is
   * sent.
   */
  drop?: 'request' | 'answer';
}

const truncate = (value: unknown, length: number) =>
  Array.isArray(value) ? value.slice(0, length) : value;

/** Shortens `result`, if it is a list, or the lists that are its properties. */
export const truncateLists = (result: unknown, length: number): unknown =>
  result && typeof result === 'object' && !Array.isArray(result)
    ? Object.fromEntries(
        Object.entries(result).map(([key, value]) => [key, truncate(value, length)]),
      )
    : truncate(result, length);

const withLeadingSlash = (path: string) => (path.startsWith('/') ? path : `/${path}`);

const matchesPath = (pattern: string, path: string) =>
  pattern.endsWith('*')
    ? path.startsWith(withLeadingSlash(pattern.slice(0, -1)))
    : withLeadingSlash(pattern) === path;

export class FaultInjector {
  private faults: (InjectedFault & { matchingRequests: number })[] = [];

  replace(faults: InjectedFault[]) {
    this.faults = faults.map((fault) => ({ ...fault, matchingRequests: 0 }));
  }

  /** Returns the first fault that affects this request, and counts the request. */
  findFault(method: string, path: string): InjectedFault | undefined {
    const fault = this.faults.find((fault) => {
      if (fault.method && fault.method !== method) return false;
      if (fault.times === 0 || !matchesPath(fault.path, path)) return false;
      fault.matchingRequests += 1;
      return fault.matchingRequests % (fault.every ?? 1) === 0;
    });
    if (fault?.times) fault.times -= 1;
    return fault;
  }
}

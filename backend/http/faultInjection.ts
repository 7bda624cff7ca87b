/** A fault that the server simulates, so that tests can check how the app reacts. */
export interface InjectedFault {
  method?: string;
  /**
   * Path of the endpoint that the fault affects. A "*" at the end of the path stands for any text.
   */
  path: string;
  /**
   * Number of requests that the fault affects. If the number is missing, the fault affects all
   * requests to the endpoint.
   */
  times?: number;
  /** With the value 5, the fault affects only every fifth request to the endpoint. */
  every?: number;
  delayMs?: number;
  /** HTTP status that the server sends together with `body`, without running the endpoint. */
  status?: number;
  body?: unknown;
  /** True if the endpoint runs although the simulated fault replaces its response. */
  worked?: true;
  /**
   * True if two kinds of request get their normal response instead of `body`: those that repeat the
   * addition of a record, because real servers don't reject a record that they have already added,
   * and those with an expired access token, because real servers check the token first.
   */
  acceptsRepeated?: true;
  /**
   * True if the endpoint runs twice, as when a browser repeats a request whose response was lost.
   */
  repeats?: true;
  /** Maximum length of the lists in the response. Longer lists are cut off. */
  entries?: number;
  /**
   * Time at which the server closes the connection: "request" is before the endpoint runs, "answer"
   * is before the response is sent.
   */
  drop?: 'request' | 'answer';
}

const truncate = (value: unknown, length: number) =>
  Array.isArray(value) ? value.slice(0, length) : value;

/** Cuts off the lists in the result of a response after `length` entries. */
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

  /**
   * Returns the first fault in the list that affects this request. Counts the request for faults
   * that affect a limited number of requests.
   */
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

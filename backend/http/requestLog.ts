/** A logged request with its response, for tests and developers. */
export interface LoggedRequest {
  number: number;
  method: string;
  path: string;
  query: unknown;
  headers: Record<string, unknown>;
  body: unknown;
  status: number;
  answer: unknown;
  /**
   * Errors in the format of the request. The app never causes such errors if it works correctly.
   */
  problems: string[];
}

const MAX_REQUESTS = 2000;
/** The log contains responses only for the latest requests, because responses can be large. */
const MAX_RESPONSES = 300;

const SECRET_FIELDS = new Set([
  'token',
  'refreshToken',
  'accessToken',
  'authToken',
  'authorization',
  'password',
]);

/**
 * Hides passwords and tokens in the request log. The last four characters of a token stay visible,
 * so that developers can tell tokens apart.
 */
const maskSecrets = <T>(value: T): T =>
  value && typeof value === 'object' && !Array.isArray(value)
    ? (Object.fromEntries(
        Object.entries(value).map(([key, fieldValue]) =>
          SECRET_FIELDS.has(key) && typeof fieldValue === 'string'
            ? [key, `…${key === 'password' ? '' : fieldValue.slice(-4)}`]
            : [key, fieldValue],
        ),
      ) as T)
    : value;

const maskResponse = (response: unknown) =>
  response && typeof response === 'object' && 'result' in response
    ? { ...response, result: maskSecrets(response.result) }
    : response;

export class RequestLog {
  private entries: LoggedRequest[] = [];
  private count = 0;

  add(request: Pick<LoggedRequest, 'method' | 'path' | 'query' | 'headers'>) {
    this.count += 1;
    const entry: LoggedRequest = {
      ...request,
      number: this.count,
      body: undefined,
      status: 0,
      answer: undefined,
      problems: [],
    };
    this.entries.push(entry);
    const outdated = this.entries.at(-MAX_RESPONSES);
    if (outdated) outdated.answer = undefined;
    if (this.entries.length > MAX_REQUESTS) this.entries.shift();
    return entry;
  }

  /**
   * Returns the logged requests that came after request number `after`, oldest first. Passwords and
   * tokens are hidden.
   */
  since(after = 0): LoggedRequest[] {
    return this.entries
      .filter(({ number }) => number > after)
      .map((entry) => ({
        ...entry,
        query: maskSecrets(entry.query),
        headers: maskSecrets(entry.headers),
        body: maskSecrets(entry.body),
        answer: maskResponse(entry.answer),
      }));
  }
}

/** One request as it came, and what it was answered. */
export interface LoggedRequest {
  number: number;
  method: string;
  path: string;
  query: unknown;
  headers: Record<string, unknown>;
  body: unknown;
  status: number;
  answer: unknown;
  /** What was wrong with the request's form: never empty-handed by a correct application. */
  problems: string[];
}

const KEPT = 2000;
/** Answers can be big: those of earlier requests are let go. */
const ANSWERS_KEPT = 300;

const SECRETS = new Set([
  'token',
  'refreshToken',
  'accessToken',
  'authToken',
  'authorization',
  'password',
]);

/** A token keeps its end, so that two can be told apart. */
const masked = <T>(value: T): T =>
  value && typeof value === 'object' && !Array.isArray(value)
    ? (Object.fromEntries(
        Object.entries(value).map(([key, inner]) =>
          SECRETS.has(key) && typeof inner === 'string'
            ? [key, `…${key === 'password' ? '' : inner.slice(-4)}`]
            : [key, inner],
        ),
      ) as T)
    : value;

const maskedAnswer = (answer: unknown) =>
  answer && typeof answer === 'object' && 'result' in answer
    ? { ...answer, result: masked(answer.result) }
    : answer;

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
    const old = this.entries.at(-ANSWERS_KEPT);
    if (old) old.answer = undefined;
    if (this.entries.length > KEPT) this.entries.shift();
    return entry;
  }

  /** The requests after number `after`, oldest first. */
  since(after = 0): LoggedRequest[] {
    return this.entries
      .filter(({ number: n }) => n > after)
      .map((entry) => ({
        ...entry,
        query: masked(entry.query),
        headers: masked(entry.headers),
        body: masked(entry.body),
        answer: maskedAnswer(entry.answer),
      }));
  }
}

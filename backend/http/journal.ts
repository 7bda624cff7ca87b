import { parsed } from './bodies';

/** One request as it came, and what it was answered. */
export interface JournalEntry {
  n: number;
  method: string;
  path: string;
  query: unknown;
  headers: Record<string, unknown>;
  /** Only its length if it is long. */
  body: unknown;
  status: number;
  answer: unknown;
  /** What was wrong with the request's form: never empty-handed by a correct application. */
  problems: string[];
}

/**
 * It is kept as it was sent, or a stranger could fill the memory: a list of empty lists is short as
 * a text and long as a list.
 */
export interface Entry extends Omit<JournalEntry, 'query' | 'headers' | 'body'> {
  /** The query and the headers. */
  head: string;
  body: string;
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

export class Journal {
  private entries: Entry[] = [];
  private count = 0;

  open({ method, path, ...head }: Pick<JournalEntry, 'method' | 'path' | 'query' | 'headers'>) {
    this.count += 1;
    const entry: Entry = {
      n: this.count,
      method,
      path,
      head: JSON.stringify(head),
      body: '',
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
  since(after = 0): JournalEntry[] {
    return this.entries
      .filter(({ n }) => n > after)
      .map(({ head, ...entry }) => {
        const { query, headers } = JSON.parse(head);
        return {
          ...entry,
          query: masked(query),
          headers: masked(headers),
          body: masked(parsed(entry.body)),
          answer: maskedAnswer(entry.answer),
        };
      });
  }
}

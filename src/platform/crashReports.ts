import { config, isProduction } from './config';
import { device } from './device';
import { ExpectedFailure } from './expectedFailure';
import { keyValue } from './keyValue';
import { randomHex } from './randomHex';
import { sqlFailureIn } from './sqlFailure';
import { onUncaught } from './uncaught';
import { withoutSecrets } from './withoutSecrets';

/** Failures that nobody expected, told to the makers. Only released builds report. */
export interface CrashReports {
  /** From now on what nobody catches is reported by itself. */
  start(): void;
  record(error: unknown): void;
}

const key = isProduction && config.SENTRY_DSN ? new URL(config.SENTRY_DSN) : undefined;

/** What went wrong in the end: those on the way up tell what was to be stored, notes and all. */
function rootOf(error: Error): Error {
  return error.cause instanceof Error ? rootOf(error.cause) : error;
}

function eventOf(failure: unknown) {
  const error = failure instanceof Error ? failure : new Error(String(failure));
  const { name, message: said } = rootOf(error);
  // An engine quotes the text that it could not parse.
  const message = name === 'SyntaxError' ? said.split(/,? ?"/, 1).join() : said;
  const stack = error.stack?.replace(error.message, () => message);
  return withoutSecrets({
    event_id: randomHex(16),
    timestamp: Date.now() / 1000,
    platform: 'javascript',
    environment: config.ENVIRONMENT,
    release: device.appVersion,
    tags: { os: device.os },
    exception: { values: [{ type: name, value: message }] },
    extra: { stack, sql: sqlFailureIn(error)?.sql },
  });
}

type Event = ReturnType<typeof eventOf>;

/** The service takes plain HTTP: a line for the report, one for its kind, one for the event. */
async function send(event: Event): Promise<void> {
  const lines = [{ event_id: event.event_id }, { type: 'event' }, event];
  await fetch(
    `${key?.origin}/api${key?.pathname}/envelope/?sentry_version=7&sentry_key=${key?.username}`,
    { method: 'POST', body: lines.map((line) => JSON.stringify(line)).join('\n') },
  );
}

const KEPT = 'crashReports';
/** A failure that comes again and again says no more than its last reports. */
const MOST = 10;

const kept = async (): Promise<Event[]> => JSON.parse((await keyValue.get(KEPT)) ?? '[]');
const keep = (events: Event[]) => keyValue.set(KEPT, JSON.stringify(events.slice(-MOST)));

/** One that was recorded and then went on its way may come by again. */
const told = new WeakSet<Error>();

function isNews(failure: unknown): boolean {
  if (!(failure instanceof Error)) return true;
  const root = rootOf(failure);
  if (root instanceof ExpectedFailure || told.has(root)) return false;
  told.add(root);
  return true;
}

/** The application may end before a report is sent, and there may be no connection. */
let last: Promise<void> = Promise.resolve();
function report(...failures: unknown[]) {
  if (!key) return;
  const events = failures.filter(isNews).map(eventOf);
  last = last
    .then(async () => {
      if (events.length > 0) await keep([...(await kept()), ...events]);
      const waiting = await kept();
      for (const event of [...waiting]) {
        await send(event);
        waiting.shift();
        await keep(waiting);
      }
    })
    .catch(() => {});
}

export const crashReports: CrashReports = {
  record: (error) => report(error),
  start() {
    if (!key) return;
    report();
    onUncaught(report);
  },
};

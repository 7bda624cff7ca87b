import { config, isProduction } from './config';
import { device } from './device';
import { randomBytes } from './random';

/** Failures that nobody expected, told to the makers. Only released builds report. */
export interface CrashReports {
  /** From now on what nobody catches is reported by itself. */
  start(): void;
  record(error: unknown): void;
}

const key = isProduction && config.SENTRY_DSN ? new URL(config.SENTRY_DSN) : undefined;

const newId = () =>
  Array.from(randomBytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('');

/** The service takes plain HTTP: a line for the report, one for its kind, one for the event. */
function record(error: unknown) {
  if (!key) return;
  const { name, message, stack } = error instanceof Error ? error : new Error(String(error));
  const event_id = newId();
  const event = {
    event_id,
    timestamp: Date.now() / 1000,
    platform: 'javascript',
    environment: config.ENVIRONMENT,
    release: device.appVersion,
    tags: { os: device.os },
    exception: { values: [{ type: name, value: message }] },
    extra: { stack },
  };
  fetch(`${key.origin}/api${key.pathname}/envelope/?sentry_version=7&sentry_key=${key.username}`, {
    method: 'POST',
    body: [{ event_id }, { type: 'event' }, event].map((line) => JSON.stringify(line)).join('\n'),
  }).catch(() => {});
}

/** React Native's way to hear of what nobody catches; browsers have events. */
interface PhoneErrors {
  getGlobalHandler(): (error: unknown, isFatal?: boolean) => void;
  setGlobalHandler(handler: (error: unknown, isFatal?: boolean) => void): void;
}

export const crashReports: CrashReports = {
  record,
  start() {
    if (!key) return;
    const { ErrorUtils } = globalThis as { ErrorUtils?: PhoneErrors };
    if (!ErrorUtils) {
      window.addEventListener('error', ({ error }) => record(error));
      window.addEventListener('unhandledrejection', ({ reason }) => record(reason));
      return;
    }
    const usual = ErrorUtils.getGlobalHandler();
    ErrorUtils.setGlobalHandler((error, isFatal) => {
      record(error);
      usual(error, isFatal);
    });
  },
};

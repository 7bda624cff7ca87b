import type { ErrorEvent, EventHint } from '@sentry/browser';
import { config, isProduction } from './config';
import { ExpectedError } from './expectedError';
import { redactSecrets } from './redactSecrets';
import { findSqlError } from './sqlError';

/** True for released builds that have a key for Sentry, the crash report service. */
export const isCrashReportingEnabled = isProduction && config.SENTRY_DSN !== '';

/**
 * Returns the innermost cause, because the messages of the outer errors contain record values, such
 * as notes.
 */
function findRootCause(error: unknown): unknown {
  return error instanceof Error && error.cause instanceof Error
    ? findRootCause(error.cause)
    : error;
}

function getSafeMessage(root: unknown): string {
  if (!(root instanceof Error)) return String(root);
  // Removes the text that could not be parsed, which JavaScript engines quote in the message.
  return root.name === 'SyntaxError' ? root.message.split(/,? ?"/, 1).join() : root.message;
}

/**
 * Removes secrets and record values from a crash report. Returns null for expected errors, which
 * are not reported.
 */
function beforeSend(event: ErrorEvent, { originalException }: EventHint): ErrorEvent | null {
  const root = findRootCause(originalException);
  if (root instanceof ExpectedError) return null;
  // Sentry lists the innermost cause first.
  const values = event.exception?.values?.map((exception, index) => ({
    ...exception,
    value: index === 0 ? getSafeMessage(root) : undefined,
  }));
  return redactSecrets({
    ...event,
    exception: { values },
    extra: { sql: findSqlError(originalException)?.sql },
  });
}

/** Options for Sentry that browsers and phones share. */
export const crashReportOptions = {
  dsn: config.SENTRY_DSN,
  environment: config.ENVIRONMENT,
  // Breadcrumbs (a log of recent user actions) would contain addresses and texts from the screen.
  maxBreadcrumbs: 0,
  beforeSend,
};

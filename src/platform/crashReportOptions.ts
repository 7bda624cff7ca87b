import type { ErrorEvent, EventHint } from '@sentry/browser';
import { config, isProduction } from './config';
import { ErrorWithoutCrashReport } from './errorWithoutCrashReport';
import { redactSecrets } from './redactSecrets';
import { findSqlError } from './sqlError';

/**
 * True if the app sends crash reports: only in released builds, and only if the settings contain a
 * key for Sentry, the crash reporting service.
 */
export const isCrashReportingEnabled = isProduction && config.SENTRY_DSN !== '';

/**
 * Returns the original error, which has caused the given error. Only the original error is
 * reported, because the messages of later errors can contain the user's data, such as notes.
 */
function findRootCause(error: unknown): unknown {
  return error instanceof Error && error.cause instanceof Error
    ? findRootCause(error.cause)
    : error;
}

function getSafeMessage(root: unknown): string {
  if (!(root instanceof Error)) return String(root);
  // If a text can't be parsed as JSON, the error message contains a part of the text. Removes this
  // part from the message, because it can contain the user's data.
  return root.name === 'SyntaxError' ? root.message.split(/,? ?"/, 1).join() : root.message;
}

/**
 * Removes secrets and the user's data from a crash report. Returns null for errors that are part of
 * normal use, such as a missing connection, because these are not reported.
 */
function beforeSend(event: ErrorEvent, { originalException }: EventHint): ErrorEvent | null {
  const root = findRootCause(originalException);
  if (root instanceof ErrorWithoutCrashReport) return null;
  // In Sentry's list of errors, the error that caused the others comes first.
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

/** Options for the crash reporting service Sentry that are the same in browsers and on phones. */
export const crashReportOptions = {
  dsn: config.SENTRY_DSN,
  environment: config.ENVIRONMENT,
  // Switches off Sentry's log of the user's last actions, because it would contain addresses and
  // texts from the screen.
  maxBreadcrumbs: 0,
  beforeSend,
};

import type { ErrorEvent, EventHint } from '@sentry/browser';
import { config, isProduction } from './config';
import { ExpectedError } from './expectedError';
import { redactSecrets } from './redactSecrets';
import { findSqlError } from './sqlError';

/** Only released builds report crashes, and only if they have a key for the service. */
export const isCrashReportingEnabled = isProduction && config.SENTRY_DSN !== '';

/** The first cause. The messages of the errors around it contain record values, such as notes. */
function rootOf(failure: unknown): unknown {
  return failure instanceof Error && failure.cause instanceof Error
    ? rootOf(failure.cause)
    : failure;
}

function messageOf(root: unknown): string {
  if (!(root instanceof Error)) return String(root);
  // JavaScript engines quote the text that could not be parsed.
  return root.name === 'SyntaxError' ? root.message.split(/,? ?"/, 1).join() : root.message;
}

/** Removes secrets and record values from a report. Expected failures are not reported. */
function beforeSend(event: ErrorEvent, { originalException }: EventHint): ErrorEvent | null {
  const root = rootOf(originalException);
  if (root instanceof ExpectedError) return null;
  // The service's library lists the first cause first.
  const values = event.exception?.values?.map((exception, index) => ({
    ...exception,
    value: index === 0 ? messageOf(root) : undefined,
  }));
  return redactSecrets({
    ...event,
    exception: { values },
    extra: { sql: findSqlError(originalException)?.sql },
  });
}

/** Options of the service's library that browsers and phones share. */
export const crashReportOptions = {
  dsn: config.SENTRY_DSN,
  environment: config.ENVIRONMENT,
  // Breadcrumbs would contain addresses and texts from the screen.
  maxBreadcrumbs: 0,
  beforeSend,
};

import { isAxiosError } from 'axios';
import { t } from '@/localization/i18n';
import { ErrorWithoutCrashReport } from '@/platform/errorWithoutCrashReport';
import { findSqlError, type SqlError } from '@/platform/sqlError';

/** Structure that all responses of the server have. The requested data is in `result`. */
export interface Envelope<Result> {
  statusCode: number;
  success: boolean;
  message: string;
  errors: string[];
  result: Result;
  /**
   * At the next download, the app requests the records that have changed since this time. Only in
   * responses that contain lists of records.
   */
  currentUtcDateTime?: string | null;
  /** The random id that the app has sent with a new record. */
  frontendBatchId?: string;
}

/** Thrown if a request to the server has failed. Its message is written for the user. */
export class RequestError extends ErrorWithoutCrashReport {
  name = 'RequestError';
}

/**
 * Thrown if a request has failed in such a way that the server may still have saved the changes.
 */
export class OutcomeUnknownError extends RequestError {
  name = 'OutcomeUnknownError';
}

/** Thrown if the server has not responded to a request. */
export class NoResponseError extends OutcomeUnknownError {
  name = 'NoResponseError';
  constructor() {
    super(t('NO_INETERNET'));
  }
}

/**
 * Returns whether the server has refused a request, so that it has certainly not saved any changes.
 */
export const isRejectedByServer = (error: unknown) =>
  error instanceof RequestError && !(error instanceof OutcomeUnknownError);

export const isEnvelope = (value: unknown): value is Partial<Envelope<unknown>> =>
  typeof value === 'object' && value !== null && 'statusCode' in value;

/**
 * Returns the error for a failed request, depending on the HTTP status. From 500 on, the fault is
 * in the server, which may still have saved the changes.
 */
export const createRequestError = (text: string, ...statuses: (number | undefined)[]) =>
  statuses.some((status = 0) => status >= 500)
    ? new OutcomeUnknownError(text)
    : new RequestError(text);

/** Thrown if the app has asked the user for confirmation and the user has pressed "Cancel". */
export class CancelledByUserError extends ErrorWithoutCrashReport {
  name = 'CancelledByUserError';
}

/** Returns the error for a response in which the server reports a failure. */
export const createErrorFromResponse = (response: unknown): RequestError =>
  isEnvelope(response)
    ? createRequestError(getErrorMessage(response), response.statusCode)
    : new NoResponseError();

function getMessageKey({ rolledBack, message }: SqlError) {
  if (!rolledBack) return 'PHONE_CANNOT_READ';
  return message.includes('disk is full') ? 'PHONE_IS_FULL' : 'PHONE_CANNOT_STORE';
}

/**
 * Recognizes the technical message of the HTTP client for an invalid access token, which users
 * should not see.
 */
const REJECTED_TOKEN_MESSAGE = /status code 401\b/;

/**
 * Returns the message that the app shows to the user for an error. Empty if there is no message for
 * users.
 */
export function getErrorMessage(error: unknown): string {
  const sqlError = findSqlError(error);
  if (sqlError) return t(getMessageKey(sqlError));
  const text =
    typeof error === 'string'
      ? error
      : isEnvelope(error)
        ? error.errors?.length
          ? error.errors.join('\n')
          : (error.message ?? '')
        : error instanceof Error && (!isAxiosError(error) || error.response)
          ? error.message
          : t('NO_INETERNET');
  return REJECTED_TOKEN_MESSAGE.test(text) ? '' : text;
}

/**
 * Returns the response of the server if the request was successful, and otherwise throws a
 * `RequestError`. The user then sees `text`, if given, instead of the server's message.
 */
export function requireSuccess<Result>(
  envelope: Envelope<Result>,
  text?: string,
): Envelope<Result> {
  if (!envelope.success) throw new RequestError(text || getErrorMessage(envelope));
  return envelope;
}

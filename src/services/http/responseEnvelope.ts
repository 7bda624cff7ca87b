import { isAxiosError } from 'axios';
import { t } from '@/localization/i18n';
import { ExpectedError } from '@/platform/expectedError';
import { findSqlError, type SqlError } from '@/platform/sqlError';
import { endpoints } from '../endpoints';

/** The common structure of all responses. `result` contains the data. */
export interface Envelope<Result> {
  statusCode: number;
  success: boolean;
  message: string;
  errors: string[];
  result: Result;
  /** For lists: the watermark for the next pull. */
  currentUtcDateTime?: string;
  /** The idempotency key of the request. */
  frontendBatchId?: string;
}

/** Thrown if a request failed. The message is the text for the user. */
export class RequestError extends ExpectedError {
  name = 'RequestError';
}

/** Thrown if it is unknown whether the server has carried out a request. */
export class OutcomeUnknown extends RequestError {
  name = 'OutcomeUnknown';
}

/** Thrown if there was no response from the server. */
export class NoResponse extends OutcomeUnknown {
  name = 'NoResponse';
  constructor() {
    super(t('NO_INETERNET'));
  }
}

/** Returns whether the server has rejected a request, so that it was certainly not carried out. */
export const isRejected = (error: unknown) =>
  error instanceof RequestError && !(error instanceof OutcomeUnknown);

const isEnvelope = (value: unknown): value is Partial<Envelope<unknown>> =>
  typeof value === 'object' && value !== null && 'statusCode' in value;

/**
 * Returns the error for a failed request. A status of 500 or more is a fault of the server, which
 * may still have carried out the request.
 */
const createRequestError = (text: string, ...statuses: (number | undefined)[]) =>
  statuses.some((status = 0) => status >= 500) ? new OutcomeUnknown(text) : new RequestError(text);

/** Thrown if the user was asked for confirmation and has cancelled. */
export class CancelledByUser extends ExpectedError {
  name = 'CancelledByUser';
}

/** Returns the error for an unsuccessful response. */
export const toRequestError = (response: unknown): RequestError =>
  isEnvelope(response)
    ? createRequestError(getErrorMessage(response), response.statusCode)
    : new NoResponse();

function getMessageKey({ rolledBack, message }: SqlError) {
  if (!rolledBack) return 'PHONE_CANNOT_READ';
  return message.includes('disk is full') ? 'PHONE_IS_FULL' : 'PHONE_CANNOT_STORE';
}

/** Matches the HTTP client's own message for a rejected token, which users should not see. */
const REJECTED_TOKEN_MESSAGE = /status code 401\b/;

/** Returns the message that users see for an error. Empty if there is none. */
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
 * Converts an error of the HTTP client to a `RequestError` with a message for the user. Some
 * servers send rejected input with an HTTP error status: the response is then returned, not thrown.
 */
export function handleError(error: unknown): Envelope<unknown> {
  if (!isAxiosError(error)) throw error;
  const { response, config } = error;
  if (!response) throw new NoResponse();
  const body: unknown = response.data;
  if (response.status === 401) {
    if (config?.url === endpoints.RESET_PASSWORD.path) throw new RequestError(t('RESET_LINK_USED'));
    throw new RequestError(getErrorMessage(isEnvelope(body) ? body : error));
  }
  if (isEnvelope(body) && body.statusCode === 401 && config?.url === endpoints.LOGIN.path) {
    throw new RequestError(body.errors?.[0] ?? '');
  }
  if (isEnvelope(body) && body.statusCode === 400) {
    if (response.status === 400) throw new RequestError(getErrorMessage(body));
    return body as Envelope<unknown>;
  }
  const text = getErrorMessage(error);
  throw isEnvelope(body)
    ? createRequestError(text, response.status, body.statusCode)
    : new OutcomeUnknown(text);
}

/**
 * Checks a response that was received. Returns successful responses and also rejected input (400),
 * because callers read `success` and the messages themselves. Throws a `RequestError` for all other
 * responses.
 */
export function handleResponse<Result>(response: unknown, path: string): Envelope<Result> {
  // The response is not from the server, but for example from the sign-in page of a hotel's
  // network.
  if (!isEnvelope(response)) throw new NoResponse();
  const envelope = response as Envelope<Result>;
  const { statusCode, success, errors } = envelope;
  if (statusCode === 200 && Array.isArray(errors) && errors.length === 0) return envelope;
  if (statusCode === 400 || (statusCode === 401 && success)) return envelope;
  if (statusCode === 401 && path === endpoints.LOGIN.path)
    throw new RequestError(errors?.[0] ?? '');
  throw toRequestError(envelope);
}

/**
 * Returns successful responses and throws a `RequestError` for all others. `text` replaces the
 * server's message.
 */
export function requireSuccess<Result>(
  envelope: Envelope<Result>,
  text?: string,
): Envelope<Result> {
  if (!envelope.success) throw new RequestError(text || getErrorMessage(envelope));
  return envelope;
}

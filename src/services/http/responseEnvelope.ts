import { isAxiosError } from 'axios';
import { t } from '@/localization/i18n';
import { ExpectedError } from '@/platform/expectedError';
import { findSqlError, type SqlError } from '@/platform/sqlError';
import { endpoints } from '../endpoints';

/** The frame of every answer. */
export interface Envelope<Result> {
  statusCode: number;
  success: boolean;
  message: string;
  errors: string[];
  result: Result;
  /** On lists: the time from which the next pull asks for changes. */
  currentUtcDateTime?: string;
  /** The phone's own name of what it sent. */
  frontendBatchId?: string;
}

/** What the back end said against a request, in words for the user. */
export class RequestError extends ExpectedError {
  name = 'Refusal';
}

/** The back end has not said whether it did what it was asked for. */
export class OutcomeUnknown extends RequestError {
  name = 'Unheard';
}

/** Nobody answered at all. */
export class NoResponse extends OutcomeUnknown {
  name = 'NoAnswer';
  constructor() {
    super(t('NO_INETERNET'));
  }
}

/** The back end itself has said no: it has not done what it was asked for. */
export const isRejected = (failure: unknown) =>
  failure instanceof RequestError && !(failure instanceof OutcomeUnknown);

const isEnvelope = (value: unknown): value is Partial<Envelope<unknown>> =>
  typeof value === 'object' && value !== null && 'statusCode' in value;

/**
 * What the back end said to a request that it did not take. An accident of its own refuses nothing,
 * however it is told: the request may have been done by then.
 */
const spoken = (text: string, ...statuses: (number | undefined)[]) =>
  statuses.some((status = 0) => status >= 500) ? new OutcomeUnknown(text) : new RequestError(text);

/** The user was asked and has said no. */
export class CancelledByUser extends ExpectedError {
  name = 'Declined';
}

/** The failure that an unsuccessful answer stands for. */
export const toRequestError = (answer: unknown): RequestError =>
  isEnvelope(answer) ? spoken(getErrorMessage(answer), answer.statusCode) : new NoResponse();

function wordsFor({ rolledBack: undone, message }: SqlError) {
  if (!undone) return 'PHONE_CANNOT_READ';
  return message.includes('disk is full') ? 'PHONE_IS_FULL' : 'PHONE_CANNOT_STORE';
}

/** How the transport itself tells that a token was refused: no words for people. */
const TRANSPORTS_OWN = /status code 401\b/;

/** What is to be told of a failure; empty where it has no words for people. */
export function getErrorMessage(failure: unknown): string {
  const sqlFailure = findSqlError(failure);
  if (sqlFailure) return t(wordsFor(sqlFailure));
  const text =
    typeof failure === 'string'
      ? failure
      : isEnvelope(failure)
        ? failure.errors?.length
          ? failure.errors.join('\n')
          : (failure.message ?? '')
        : failure instanceof Error && (!isAxiosError(failure) || failure.response)
          ? failure.message
          : t('NO_INETERNET');
  return TRANSPORTS_OWN.test(text) ? '' : text;
}

/**
 * A request that failed, as a failure in words for the user. Some servers refuse input with a status
 * of their own beside the usual body: that body is an answer.
 */
export function handleError(failure: unknown): Envelope<unknown> {
  if (!isAxiosError(failure)) throw failure;
  const { response, config } = failure;
  if (!response) throw new NoResponse();
  const body: unknown = response.data;
  if (response.status === 401) {
    if (config?.url === endpoints.RESET_PASSWORD.path) throw new RequestError(t('RESET_LINK_USED'));
    throw new RequestError(getErrorMessage(isEnvelope(body) ? body : failure));
  }
  if (isEnvelope(body) && body.statusCode === 401 && config?.url === endpoints.LOGIN.path) {
    throw new RequestError(body.errors?.[0] ?? '');
  }
  if (isEnvelope(body) && body.statusCode === 400) {
    if (response.status === 400) throw new RequestError(getErrorMessage(body));
    return body as Envelope<unknown>;
  }
  const text = getErrorMessage(failure);
  throw isEnvelope(body)
    ? spoken(text, response.status, body.statusCode)
    : new OutcomeUnknown(text);
}

/**
 * An answer that came through. Refused input (400) comes back as it is, since its callers read
 * `success` and the texts themselves; every other refusal fails.
 */
export function handleResponse<Result>(answer: unknown, path: string): Envelope<Result> {
  // Somebody else has answered, such as the sign-in page of a hotel's network.
  if (!isEnvelope(answer)) throw new NoResponse();
  const envelope = answer as Envelope<Result>;
  const { statusCode, success, errors } = envelope;
  if (statusCode === 200 && Array.isArray(errors) && errors.length === 0) return envelope;
  if (statusCode === 400 || (statusCode === 401 && success)) return envelope;
  if (statusCode === 401 && path === endpoints.LOGIN.path)
    throw new RequestError(errors?.[0] ?? '');
  throw toRequestError(envelope);
}

/** The same for callers to whom refused input is a failure like any other; `text` is what it then says. */
export function requireSuccess<Result>(
  envelope: Envelope<Result>,
  text?: string,
): Envelope<Result> {
  if (!envelope.success) throw new RequestError(text || getErrorMessage(envelope));
  return envelope;
}

import { isAxiosError } from 'axios';
import { t } from '@/localization/i18n';
import { ExpectedFailure } from '@/platform/expectedFailure';
import { type SqlFailure, sqlFailureIn } from '@/platform/sqlFailure';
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
export class Refusal extends ExpectedFailure {
  name = 'Refusal';
}

/** The back end has not said whether it did what it was asked for. */
export class Unheard extends Refusal {
  name = 'Unheard';
}

/** Nobody answered at all. */
export class NoAnswer extends Unheard {
  name = 'NoAnswer';
  constructor() {
    super(t('NO_INETERNET'));
  }
}

/** The back end itself has said no: it has not done what it was asked for. */
export const isRefused = (failure: unknown) =>
  failure instanceof Refusal && !(failure instanceof Unheard);

const isEnvelope = (value: unknown): value is Partial<Envelope<unknown>> =>
  typeof value === 'object' && value !== null && 'statusCode' in value;

/**
 * What the back end said to a request that it did not take. An accident of its own refuses nothing,
 * however it is told: the request may have been done by then.
 */
const spoken = (text: string, ...statuses: (number | undefined)[]) =>
  statuses.some((status = 0) => status >= 500) ? new Unheard(text) : new Refusal(text);

/** The user was asked and has said no. */
export class Declined extends ExpectedFailure {
  name = 'Declined';
}

/** The failure that an unsuccessful answer stands for. */
export const failureOf = (answer: unknown): Refusal =>
  isEnvelope(answer) ? spoken(getErrorMessage(answer), answer.statusCode) : new NoAnswer();

function wordsFor({ undone, message }: SqlFailure) {
  if (!undone) return 'PHONE_CANNOT_READ';
  return message.includes('disk is full') ? 'PHONE_IS_FULL' : 'PHONE_CANNOT_STORE';
}

/** How the transport itself tells that a token was refused: no words for people. */
const TRANSPORTS_OWN = /status code 401\b/;

/** What is to be told of a failure; empty where it has no words for people. */
export function getErrorMessage(failure: unknown): string {
  const sqlFailure = sqlFailureIn(failure);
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
  if (!response) throw new NoAnswer();
  const body: unknown = response.data;
  if (response.status === 401) {
    if (config?.url === endpoints.RESET_PASSWORD.path) throw new Refusal(t('RESET_LINK_USED'));
    throw new Refusal(getErrorMessage(isEnvelope(body) ? body : failure));
  }
  if (isEnvelope(body) && body.statusCode === 401 && config?.url === endpoints.LOGIN.path) {
    throw new Refusal(body.errors?.[0] ?? '');
  }
  if (isEnvelope(body) && body.statusCode === 400) {
    if (response.status === 400) throw new Refusal(getErrorMessage(body));
    return body as Envelope<unknown>;
  }
  const text = getErrorMessage(failure);
  throw isEnvelope(body) ? spoken(text, response.status, body.statusCode) : new Unheard(text);
}

/**
 * An answer that came through. Refused input (400) comes back as it is, since its callers read
 * `success` and the texts themselves; every other refusal fails.
 */
export function handleResponse<Result>(answer: unknown, path: string): Envelope<Result> {
  // Somebody else has answered, such as the sign-in page of a hotel's network.
  if (!isEnvelope(answer)) throw new NoAnswer();
  const envelope = answer as Envelope<Result>;
  const { statusCode, success, errors } = envelope;
  if (statusCode === 200 && Array.isArray(errors) && errors.length === 0) return envelope;
  if (statusCode === 400 || (statusCode === 401 && success)) return envelope;
  if (statusCode === 401 && path === endpoints.LOGIN.path) throw new Refusal(errors?.[0] ?? '');
  throw failureOf(envelope);
}

/** The same for callers to whom refused input is a failure like any other; `text` is what it then says. */
export function accepted<Result>(envelope: Envelope<Result>, text?: string): Envelope<Result> {
  if (!envelope.success) throw new Refusal(text || getErrorMessage(envelope));
  return envelope;
}

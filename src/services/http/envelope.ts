import { isAxiosError } from 'axios';
import en from '@/localization/en.json';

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
export class Refusal extends Error {
  name = 'Refusal';
}

const isEnvelope = (value: unknown): value is Partial<Envelope<unknown>> =>
  typeof value === 'object' && value !== null && 'statusCode' in value;

/** The text that a screen shows for a failure; empty where the failure has none to show. */
export function getErrorMessage(failure: unknown): string {
  const text =
    typeof failure === 'string'
      ? failure
      : isEnvelope(failure)
        ? failure.errors?.length
          ? failure.errors.join('\n')
          : (failure.message ?? '')
        : failure instanceof Error && (!isAxiosError(failure) || failure.response)
          ? failure.message
          : en.NO_INETERNET;
  return text.includes('401') ? '' : text;
}

/**
 * An answer that came through. Refused input (400) comes back as it is, since its callers read
 * `success` and the texts themselves; every other refusal fails.
 */
export function handleResponse<Result>(
  envelope: Envelope<Result>,
  { signsIn }: { signsIn: boolean },
): Envelope<Result> {
  const { statusCode, success, errors } = envelope;
  if (statusCode === 200 && Array.isArray(errors) && errors.length === 0) return envelope;
  if (statusCode === 400 || (statusCode === 401 && success)) return envelope;
  if (statusCode === 401 && signsIn) throw new Refusal(errors?.[0] ?? '');
  throw new Refusal(getErrorMessage(envelope));
}

/** The same for callers to whom refused input is a failure like any other; `text` is what it then says. */
export function accepted<Result>(envelope: Envelope<Result>, text?: string): Envelope<Result> {
  if (!envelope.success) throw new Refusal(text || getErrorMessage(envelope));
  return envelope;
}

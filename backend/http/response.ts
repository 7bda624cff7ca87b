import { translate } from '../catalogue/translations';

/** The one shape of every answer. */
export interface ResponseEnvelope {
  statusCode: number;
  success: boolean;
  message: string;
  errors: string[];
  result?: unknown;
  currentUtcDateTime?: string;
  frontendBatchId?: string;
}

/** Ends a request with a refusal; the HTTP status stays 200 unless it has to be another. */
export class ApiError extends Error {
  constructor(
    readonly errors: string[],
    readonly statusCode = 400,
    readonly httpStatus = 200,
    /** What stands in place of a "$". */
    readonly value?: unknown,
  ) {
    super(errors[0]);
  }

  envelope(locale?: string): ResponseEnvelope {
    const errors = this.errors.map((text) => translate(locale, text, this.value));
    return {
      statusCode: this.statusCode,
      success: false,
      message: errors.join('\n'),
      errors,
    };
  }
}

export const badRequest = (text: string, value?: unknown) => new ApiError([text], 400, 200, value);

/** A request that a correct application never sends. */
export class InvalidRequest extends ApiError {}

/** An expired or unknown token: the application renews it and repeats the request. */
export const unauthorized = () => new ApiError(['Please sign in again.'], 401, 401);

export const forbidden = () => new ApiError(['Your role does not allow this.'], 403);

/** A result with something to say beside it; a handler returns a plain result otherwise. */
export class ResultWithMessage {
  constructor(
    readonly result: unknown,
    readonly beside: Pick<Partial<ResponseEnvelope>, 'message' | 'frontendBatchId'>,
  ) {}
}

/** An answer that is a file of its own, written after the records are read. */
export class FileResponse {
  constructor(
    readonly name: string,
    readonly type: string,
    readonly write: () => Promise<Buffer>,
  ) {}
}

export const successEnvelope = (answer: unknown): ResponseEnvelope => ({
  statusCode: 200,
  success: true,
  message: '',
  errors: [],
  ...(answer instanceof ResultWithMessage
    ? { ...answer.beside, result: answer.result }
    : { result: answer }),
});

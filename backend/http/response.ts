import { translate } from '../catalogue/translations';

/** JSON object that contains the result or the errors of every request. */
export interface ResponseEnvelope {
  statusCode: number;
  success: boolean;
  message: string;
  errors: string[];
  result?: unknown;
  currentUtcDateTime?: string;
  frontendBatchId?: string;
}

/**
 * Error that a handler throws to reject a request. `statusCode` is sent in the body; the HTTP
 * status is 200 in most cases.
 */
export class ApiError extends Error {
  constructor(
    readonly errors: string[],
    readonly statusCode = 400,
    readonly httpStatus = 200,
    /** Value that replaces the "$" in the texts of `errors`. */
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

/** Error for a request whose format is wrong. A correct app never sends one. */
export class InvalidRequest extends ApiError {}

/**
 * Error for an expired or unknown access token. The app then renews the token and repeats the
 * request.
 */
export const unauthorized = () => new ApiError(['Please sign in again.'], 401, 401);

export const forbidden = () => new ApiError(['Your role does not allow this.'], 403);

/** Return value of handlers that set other fields of the response than `result`. */
export class ResultWithMessage {
  constructor(
    readonly result: unknown,
    readonly otherFields: Pick<Partial<ResponseEnvelope>, 'message' | 'frontendBatchId'>,
  ) {}
}

/**
 * Return value of handlers whose response is a file. `write` creates it after the handler has
 * returned.
 */
export class FileResponse {
  constructor(
    readonly name: string,
    readonly type: string,
    readonly write: () => Promise<Buffer>,
  ) {}
}

export const successEnvelope = (handlerResult: unknown): ResponseEnvelope => ({
  statusCode: 200,
  success: true,
  message: '',
  errors: [],
  ...(handlerResult instanceof ResultWithMessage
    ? { ...handlerResult.otherFields, result: handlerResult.result }
    : { result: handlerResult }),
});

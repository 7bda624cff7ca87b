import { translate } from '../catalogue/translations';

/**
 * JSON object that the server sends as the response to every request. Contains either the result or
 * error messages.
 */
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
 * Error that an endpoint throws to reject a request. `statusCode` is sent in the response body. The
 * HTTP status is 200 in most cases, even for errors.
 */
export class ApiError extends Error {
  constructor(
    readonly errors: string[],
    readonly statusCode = 400,
    readonly httpStatus = 200,
    /** Value that replaces the "$" in the error messages. */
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

export const createBadRequestError = (text: string, value?: unknown) =>
  new ApiError([text], 400, 200, value);

/**
 * Error for a request whose format is wrong. The app never sends such a request if it works
 * correctly.
 */
export class MalformedRequestError extends ApiError {}

/**
 * Error for an expired or unknown access token. The app then renews the token and repeats the
 * request.
 */
export const createUnauthorizedError = () => new ApiError(['Please sign in again.'], 401, 401);

export const createForbiddenError = () => new ApiError(['Your role does not allow this.'], 403);

/**
 * Return value of endpoints that set not only the `result` of the response, but also its message or
 * idempotency key.
 */
export class ResultWithMessage {
  constructor(
    readonly result: unknown,
    readonly otherFields: Pick<Partial<ResponseEnvelope>, 'message' | 'frontendBatchId'>,
  ) {}
}

/**
 * Return value of endpoints whose response is a file. `write` creates the file after the endpoint
 * has returned.
 */
export class FileResponse {
  constructor(
    readonly name: string,
    readonly type: string,
    readonly write: () => Promise<Buffer>,
  ) {}
}

export const createSuccessEnvelope = (handlerResult: unknown): ResponseEnvelope => ({
  statusCode: 200,
  success: true,
  message: '',
  errors: [],
  ...(handlerResult instanceof ResultWithMessage
    ? { ...handlerResult.otherFields, result: handlerResult.result }
    : { result: handlerResult }),
});

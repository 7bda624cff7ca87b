import type { AxiosRequestConfig } from 'axios';
import { type Endpoint, endpoints } from './endpoints';
import { REQUEST_TIMEOUT_MS } from './http/httpClient';
import {
  createErrorFromResponse,
  type Envelope,
  isEnvelope,
  NoResponseError,
  RequestError,
} from './http/responseEnvelopeAndErrors';
import { sendRequest } from './http/sendRequest';

/**
 * Checks a response of the server. Returns it if the request was successful or if the server has
 * refused the user's input (status 400), because callers show the server's messages. Throws a
 * `RequestError` for all other responses.
 */
function handleResponse<Result>(response: unknown, path: string): Envelope<Result> {
  // The response does not come from the app's server but, for example, from the sign-in page of a
  // hotel's network.
  if (!isEnvelope(response)) throw new NoResponseError();
  const envelope = response as Envelope<Result>;
  const { statusCode, success, errors } = envelope;
  if (statusCode === 200 && Array.isArray(errors) && errors.length === 0) return envelope;
  if (statusCode === 400 || (statusCode === 401 && success)) return envelope;
  if (statusCode === 401 && path === endpoints.LOGIN.path)
    throw new RequestError(errors?.[0] ?? '');
  throw createErrorFromResponse(envelope);
}

/**
 * Time in milliseconds after which an upload fails if it makes no progress. On a slow connection,
 * the last part of a picture needs about a minute after the phone has reported it as sent.
 */
const STALLED_UPLOAD_MS = 120_000;

/**
 * Sends a request with pictures. It has no time limit, because pictures are large, but fails if it
 * makes no progress. Otherwise, users could never save a form again if the connection is lost: on
 * Android, such a request does not end by itself.
 */
async function upload(request: AxiosRequestConfig): Promise<unknown> {
  const controller = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const onUploadProgress = () => {
    clearTimeout(timer);
    timer = setTimeout(() => controller.abort(), STALLED_UPLOAD_MS);
  };
  onUploadProgress();
  return sendRequest({ ...request, signal: controller.signal, onUploadProgress }).finally(() => {
    clearTimeout(timer);
  });
}

async function send<Input, Result>(
  { method, path }: Endpoint<Input, Result>,
  input: Input,
  headers?: Record<string, string>,
): Promise<Envelope<Result>> {
  const request = { method, url: path, headers };
  const response = await (input instanceof FormData
    ? upload({ ...request, data: input })
    : sendRequest({
        ...request,
        timeout: REQUEST_TIMEOUT_MS,
        ...(method === 'GET' ? { params: input } : { data: input }),
      }));
  return handleResponse(response, path);
}

type EndpointFunction<Type> =
  Type extends Endpoint<infer Input, infer Result>
    ? (input: Input, headers?: Record<string, string>) => Promise<Envelope<Result>>
    : never;

type Api = {
  readonly [Name in keyof typeof endpoints]: EndpointFunction<(typeof endpoints)[Name]>;
};

/**
 * One function for each kind of request to the server: `api.LOGIN({ email, password })`. In a GET
 * request, the argument becomes part of the address; in a POST request, it is the body.
 */
export const api = Object.fromEntries(
  Object.entries(endpoints).map(([name, endpoint]) => [
    name,
    (input: never, headers?: Record<string, string>) => send(endpoint as Endpoint, input, headers),
  ]),
) as unknown as Api;

import { type Endpoint, endpoints } from './endpoints';
import { REQUEST_TIMEOUT_MS } from './http/httpClient';
import { type Envelope, handleResponse } from './http/responseEnvelopeAndErrors';
import { sendRequest } from './http/sendRequest';

async function send<Input, Result>(
  { method, path }: Endpoint<Input, Result>,
  input: Input,
  headers?: Record<string, string>,
): Promise<Envelope<Result>> {
  const response = await sendRequest({
    method,
    url: path,
    headers,
    // Uploads of pictures have no time limit, because pictures are large.
    timeout: input instanceof FormData ? 0 : REQUEST_TIMEOUT_MS,
    ...(method === 'GET' ? { params: input } : { data: input }),
  });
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

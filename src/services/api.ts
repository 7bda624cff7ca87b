import { type Endpoint, endpoints } from './endpoints';
import { REQUEST_TIMEOUT_MS } from './http/client';
import { type Envelope, handleResponse } from './http/responseEnvelope';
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
    // Uploads of pictures have no timeout.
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
 * One function for each endpoint of the server: `api.LOGIN({ email, password })`. The argument is
 * sent as query of a GET request or as body of a POST request.
 */
export const api = Object.fromEntries(
  Object.entries(endpoints).map(([name, endpoint]) => [
    name,
    (input: never, headers?: Record<string, string>) => send(endpoint as Endpoint, input, headers),
  ]),
) as unknown as Api;

import { type Endpoint, endpoints } from './endpoints';
import { REQUEST_TIMEOUT_MS } from './http/client';
import { type Envelope, handleResponse } from './http/responseEnvelope';
import { sendRequest } from './http/sendRequest';

async function send<Given, Result>(
  { method, path }: Endpoint<Given, Result>,
  given: Given,
  headers?: Record<string, string>,
): Promise<Envelope<Result>> {
  const answer = await sendRequest({
    method,
    url: path,
    headers,
    // A picture takes as long as it takes.
    timeout: given instanceof FormData ? 0 : REQUEST_TIMEOUT_MS,
    ...(method === 'GET' ? { params: given } : { data: given }),
  });
  return handleResponse(answer, path);
}

type Call<Of> =
  Of extends Endpoint<infer Given, infer Result>
    ? (given: Given, headers?: Record<string, string>) => Promise<Envelope<Result>>
    : never;

type Api = { readonly [Name in keyof typeof endpoints]: Call<(typeof endpoints)[Name]> };

/**
 * Every operation of the back end as a function: `api.LOGIN({ email, password })`. What a GET is
 * given becomes its query, what a POST is given its body.
 */
export const api = Object.fromEntries(
  Object.entries(endpoints).map(([name, endpoint]) => [
    name,
    (given: never, headers?: Record<string, string>) => send(endpoint as Endpoint, given, headers),
  ]),
) as unknown as Api;

import { type Endpoint, endpoints } from './endpoints';
import { sharedHttpClient } from './http/client';
import { type Envelope, handleResponse } from './http/envelope';
import { handleError } from './http/refresh';

async function send<Given, Result>(
  { method, path }: Endpoint<Given, Result>,
  given: Given,
  headers?: Record<string, string>,
): Promise<Envelope<Result>> {
  const answer = await sharedHttpClient
    .request<Envelope<Result>>({
      method,
      url: path,
      headers,
      ...(method === 'GET' ? { params: given } : { data: given }),
    })
    .then(({ data }) => data, handleError);
  return handleResponse(answer as Envelope<Result>, { signsIn: path === endpoints.LOGIN.path });
}

type Call<Of> =
  Of extends Endpoint<infer Given, infer Result>
    ? (given: Given, headers?: Record<string, string>) => Promise<Envelope<Result>>
    : never;

/**
 * Every operation of the back end as a function: `api.LOGIN({ email, password })`. What a GET is
 * given becomes its query, what a POST is given its body.
 */
export const api = Object.fromEntries(
  Object.entries(endpoints).map(([name, endpoint]) => [
    name,
    (given: never, headers?: Record<string, string>) => send(endpoint as Endpoint, given, headers),
  ]),
) as unknown as { readonly [Name in keyof typeof endpoints]: Call<(typeof endpoints)[Name]> };

import { Buffer } from 'node:buffer';
import { type IncomingHttpHeaders, type RequestOptions, request } from 'node:http';
import { state } from '../device/phoneState';
import { abortRequestCallbacks } from './connectionState';

export interface HttpResponse {
  status: number;
  headers: IncomingHttpHeaders;
  body: Buffer;
}

interface HttpRequest {
  method?: string;
  headers?: [string, string][];
  body?: Buffer | string;
  timeout?: number;
  /** Called when the request starts, with a function that cancels it. */
  onStart?: (cancel: () => void) => void;
}

/** Simulated phones can only reach servers on this computer. */
const LOCAL_HOSTS = ['127.0.0.1', 'localhost'];

export const sendHttpRequest = (
  url: string,
  { method = 'GET', headers = [], body, timeout = 0, onStart }: HttpRequest = {},
): Promise<HttpResponse> =>
  new Promise((resolve, reject) => {
    const fail = (message = 'Unable to resolve host') => reject(new Error(message));
    const isLocal = LOCAL_HOSTS.some((name) => new RegExp(`^http://${name}[:/]`).test(url));
    if (!state.online || !isLocal) return void setTimeout(fail, 5);
    const options: RequestOptions = { method, headers: Object.fromEntries(headers) };
    const clientRequest = request(url, options, (response) => {
      const parts: Buffer[] = [];
      response.on('data', (part: Buffer) => parts.push(part));
      response.on('error', reject);
      response.on('end', () =>
        resolve({
          status: response.statusCode ?? 0,
          headers: response.headers,
          body: Buffer.concat(parts),
        }),
      );
    });
    onStart?.(() => void clientRequest.destroy(new Error('Canceled')));
    const abortConnection = () =>
      void clientRequest.destroy(new Error('Software caused connection abort'));
    abortRequestCallbacks.add(abortConnection);
    clientRequest.on('close', () => abortRequestCallbacks.delete(abortConnection));
    clientRequest.on('error', reject);
    if (timeout > 0)
      clientRequest.setTimeout(timeout, () => clientRequest.destroy(new Error('timeout')));
    clientRequest.end(body);
  });

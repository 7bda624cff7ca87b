import { Buffer } from 'node:buffer';
import { type IncomingHttpHeaders, type RequestOptions, request } from 'node:http';
import { state } from '../device/phoneState';
import { onDisconnect } from './network';

export interface HttpResponse {
  status: number;
  headers: IncomingHttpHeaders;
  body: Buffer;
}

interface Query {
  method?: string;
  headers?: [string, string][];
  body?: Buffer | string;
  timeout?: number;
  /** Gets the way to end it. */
  hold?: (end: () => void) => void;
}

/** This phone reaches nothing but the computer that it is played on. */
const HERE = ['127.0.0.1', 'localhost'];

export const sendHttpRequest = (
  url: string,
  { method = 'GET', headers = [], body, timeout = 0, hold }: Query = {},
): Promise<HttpResponse> =>
  new Promise((resolve, reject) => {
    const fail = (why = 'Unable to resolve host') => reject(new Error(why));
    const isHere = HERE.some((name) => new RegExp(`^http://${name}[:/]`).test(url));
    if (!state.online || !isHere) return void setTimeout(fail, 5);
    const options: RequestOptions = { method, headers: Object.fromEntries(headers) };
    const sent = request(url, options, (answer) => {
      const parts: Buffer[] = [];
      answer.on('data', (part: Buffer) => parts.push(part));
      answer.on('error', reject);
      answer.on('end', () =>
        resolve({
          status: answer.statusCode ?? 0,
          headers: answer.headers,
          body: Buffer.concat(parts),
        }),
      );
    });
    hold?.(() => void sent.destroy(new Error('Canceled')));
    const cut = () => void sent.destroy(new Error('Software caused connection abort'));
    onDisconnect.add(cut);
    sent.on('close', () => onDisconnect.delete(cut));
    sent.on('error', reject);
    if (timeout > 0) sent.setTimeout(timeout, () => sent.destroy(new Error('timeout')));
    sent.end(body);
  });

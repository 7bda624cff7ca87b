import { Buffer } from 'node:buffer';
import { randomUUID } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { isIos } from '../device/phoneState';
import { sendHttpRequest } from './http';
import { emitDeviceEvent } from './javaScriptCalls';

type Headers = [string, string][];

interface Part {
  fieldName: string;
  headers: Headers | Record<string, string>;
  string?: string;
  uri?: string;
}

interface Body {
  string?: string;
  base64?: string;
  formData?: Part[];
}

const listed = (headers: Headers | Record<string, string>): Headers =>
  Array.isArray(headers) ? headers : Object.entries(headers);

/** The phone reads a file itself when the form is sent. */
function contentOf({ string, uri }: Part): Buffer {
  if (string !== undefined) return Buffer.from(string);
  const path = uri?.replace(/^file:\/\//, '') ?? '';
  if (!existsSync(path)) throw new Error(`Could not retrieve file for uri ${uri}`);
  return readFileSync(path);
}

function encode({ string, base64, formData }: Body = {}) {
  if (base64) return { body: Buffer.from(base64, 'base64') };
  if (!formData) return { body: string };
  const border = randomUUID();
  const parts = formData.map((part) => {
    const headers = listed(part.headers).map(([name, value]) => `${name}: ${value}\r\n`);
    return [`--${border}\r\n${headers.join('')}\r\n`, contentOf(part), '\r\n'];
  });
  return {
    type: `multipart/form-data; boundary=${border}`,
    body: Buffer.concat([...parts.flat(), `--${border}--\r\n`].map((part) => Buffer.from(part))),
  };
}

const running = new Map<number, () => void>();

interface Query {
  method: string;
  url: string;
  headers: Headers | Record<string, string>;
  data: Body;
  timeout: number;
}

async function send(id: number, { method, url, headers, data, timeout }: Query) {
  const tell = (event: string, ...given: unknown[]) => emitDeviceEvent(event, [id, ...given]);
  try {
    const { body, type } = encode(data);
    const own = listed(headers).filter(([name]) => !type || !/^content-type$/i.test(name));
    const answer = await sendHttpRequest(url, {
      method,
      headers: type ? [...own, ['Content-Type', type]] : own,
      body,
      timeout,
      hold: (end) => running.set(id, end),
    });
    const read = Object.entries(answer.headers).map(([name, value]) => [name, String(value)]);
    tell('didReceiveNetworkResponse', answer.status, Object.fromEntries(read), url);
    tell('didReceiveNetworkData', answer.body.toString());
    tell('didCompleteNetworkResponse', null, false);
  } catch (failure) {
    const { message } = failure as Error;
    tell('didCompleteNetworkResponse', message, message === 'timeout');
  }
  running.delete(id);
}

let ids = 0;

const common = {
  abortRequest: (id: number) => running.get(id)?.(),
  clearCookies: (done: (found: boolean) => void) => done(false),
  addListener() {},
  removeListeners() {},
};

/** What React Native sends its requests by: an iPhone gives them their numbers itself. */
export const Networking = isIos
  ? {
      ...common,
      sendRequest(query: Query, started: (id: number) => void) {
        ids += 1;
        started(ids);
        void send(ids, query);
      },
    }
  : {
      ...common,
      sendRequest: (
        method: string,
        url: string,
        id: number,
        headers: Headers,
        data: Body,
        _responseType: string,
        _incremental: boolean,
        timeout: number,
      ) => void send(id, { method, url, headers, data, timeout }),
    };

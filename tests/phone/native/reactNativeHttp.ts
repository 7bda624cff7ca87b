import { Buffer } from 'node:buffer';
import { randomUUID } from 'node:crypto';
import { existsSync, readFileSync } from 'node:fs';
import { isIos } from '../device/phoneState';
import { emitDeviceEvent } from './callJavaScript';
import { sendHttpRequest } from './sendHttpRequest';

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

const toHeaderList = (headers: Headers | Record<string, string>): Headers =>
  Array.isArray(headers) ? headers : Object.entries(headers);

/**
 * Returns the content of a form field. Reads a file from its URI only now, when the form is sent.
 */
function contentOf({ string, uri }: Part): Buffer {
  if (string !== undefined) return Buffer.from(string);
  const path = uri?.replace(/^file:\/\//, '') ?? '';
  if (!existsSync(path)) throw new Error(`Could not retrieve file for uri ${uri}`);
  return readFileSync(path);
}

function encode({ string, base64, formData }: Body = {}) {
  if (base64) return { body: Buffer.from(base64, 'base64') };
  if (!formData) return { body: string };
  const boundary = randomUUID();
  const parts = formData.map((part) => {
    const headers = toHeaderList(part.headers).map(([name, value]) => `${name}: ${value}\r\n`);
    return [`--${boundary}\r\n${headers.join('')}\r\n`, contentOf(part), '\r\n'];
  });
  return {
    type: `multipart/form-data; boundary=${boundary}`,
    body: Buffer.concat([...parts.flat(), `--${boundary}--\r\n`].map((part) => Buffer.from(part))),
  };
}

const cancelFunctions = new Map<number, () => void>();

interface HttpRequest {
  method: string;
  url: string;
  headers: Headers | Record<string, string>;
  data: Body;
  timeout: number;
}

async function send(id: number, { method, url, headers, data, timeout }: HttpRequest) {
  const emit = (event: string, ...parameters: unknown[]) =>
    emitDeviceEvent(event, [id, ...parameters]);
  try {
    // The app learns the id of the request only after this call, and would miss an earlier error.
    await undefined;
    const { body, type } = encode(data);
    const otherHeaders = toHeaderList(headers).filter(
      ([name]) => !type || !/^content-type$/i.test(name),
    );
    const response = await sendHttpRequest(url, {
      method,
      headers: type ? [...otherHeaders, ['Content-Type', type]] : otherHeaders,
      body,
      timeout,
      onStart: (cancel) => cancelFunctions.set(id, cancel),
    });
    const responseHeaders = Object.entries(response.headers).map(([name, value]) => [
      name,
      String(value),
    ]);
    emit('didReceiveNetworkResponse', response.status, Object.fromEntries(responseHeaders), url);
    emit('didReceiveNetworkData', response.body.toString());
    emit('didCompleteNetworkResponse', null, false);
  } catch (failure) {
    const { message } = failure as Error;
    // Android doesn't tell the end of the time limit from a broken connection.
    emit('didCompleteNetworkResponse', message, isIos && message === 'timeout');
  }
  cancelFunctions.delete(id);
}

let lastId = 0;

const common = {
  abortRequest: (id: number) => cancelFunctions.get(id)?.(),
  clearCookies: (done: (found: boolean) => void) => done(false),
  addListener() {},
  removeListeners() {},
};

/**
 * React Native's module for HTTP requests. On iOS, the native module creates the id of a request.
 * On Android, the JavaScript code creates the id.
 */
export const Networking = isIos
  ? {
      ...common,
      sendRequest(query: HttpRequest, started: (id: number) => void) {
        lastId += 1;
        started(lastId);
        void send(lastId, query);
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

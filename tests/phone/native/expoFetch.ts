import { Buffer } from 'node:buffer';
import { defineNativeModule, SharedObject } from './expo';
import { type HttpResponse, sendHttpRequest } from './http';

class NativeResponse extends SharedObject {
  #answer?: HttpResponse;
  bodyUsed = false;
  redirected = false;
  statusText = '';
  url = '';

  receive(url: string, answer: HttpResponse) {
    this.#answer = answer;
    this.url = url;
  }
  get status() {
    return this.#answer?.status;
  }
  get _rawHeaders() {
    return Object.entries(this.#answer?.headers ?? {}).map(([name, value]) => [name, `${value}`]);
  }
  async text() {
    return this.#answer?.body.toString() ?? '';
  }
  async arrayBuffer() {
    return Uint8Array.from(this.#answer?.body ?? []).buffer;
  }
  async startStreaming() {
    return null;
  }
  cancelStreaming() {}
}

class NativeRequest extends SharedObject {
  #end?: () => void;

  constructor(private readonly response: NativeResponse) {
    super();
  }
  async start(
    url: string,
    { method, headers }: { method?: string; headers?: [string, string][] },
    body: Uint8Array | null,
  ) {
    const hold = (end: () => void) => {
      this.#end = end;
    };
    const given = body ? Buffer.from(body) : undefined;
    this.response.receive(url, await sendHttpRequest(url, { method, headers, body: given, hold }));
    return this.response;
  }
  cancel() {
    this.#end?.();
  }
}

/** Behind the global `fetch`. */
export const ExpoFetchModule = defineNativeModule({ NativeRequest, NativeResponse });

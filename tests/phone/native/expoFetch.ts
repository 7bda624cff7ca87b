import { Buffer } from 'node:buffer';
import { defineNativeModule, SharedObject } from './expoModuleClasses';
import { type HttpResponse, sendHttpRequest } from './sendHttpRequest';

class NativeResponse extends SharedObject {
  #httpResponse?: HttpResponse;
  bodyUsed = false;
  redirected = false;
  statusText = '';
  url = '';

  receive(url: string, httpResponse: HttpResponse) {
    this.#httpResponse = httpResponse;
    this.url = url;
  }
  get status() {
    return this.#httpResponse?.status;
  }
  get _rawHeaders() {
    return Object.entries(this.#httpResponse?.headers ?? {}).map(([name, value]) => [
      name,
      `${value}`,
    ]);
  }
  async text() {
    return this.#httpResponse?.body.toString() ?? '';
  }
  async arrayBuffer() {
    return Uint8Array.from(this.#httpResponse?.body ?? []).buffer;
  }
  async startStreaming() {
    return null;
  }
  cancelStreaming() {}
}

class NativeRequest extends SharedObject {
  #abort?: () => void;

  constructor(private readonly response: NativeResponse) {
    super();
  }
  async start(
    url: string,
    { method, headers }: { method?: string; headers?: [string, string][] },
    body: Uint8Array | null,
  ) {
    const onStart = (abort: () => void) => {
      this.#abort = abort;
    };
    const requestBody = body ? Buffer.from(body) : undefined;
    this.response.receive(
      url,
      await sendHttpRequest(url, { method, headers, body: requestBody, onStart }),
    );
    return this.response;
  }
  cancel() {
    this.#abort?.();
  }
}

/** Native module that Expo's global `fetch` uses. */
export const ExpoFetchModule = defineNativeModule({ NativeRequest, NativeResponse });

import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Backend } from '../../backend/server';

interface ProxiedRequest {
  url: URL;
  /** Sends the request to the server, by default to its original URL, and returns the response. */
  forward(url?: URL): Promise<{ status: number; text: string }>;
}

/** The response for the app. `undefined` closes the connection without a response. */
type ProxyResponse = Awaited<ReturnType<ProxiedRequest['forward']>> | undefined;

/** Starts an HTTP proxy in front of the server. `handle` decides what happens to each request. */
export async function startProxy(
  backend: Backend,
  handle: (proxied: ProxiedRequest) => Promise<ProxyResponse>,
) {
  const handleSafely = (proxied: ProxiedRequest) => handle(proxied).catch(() => undefined);
  const proxy = createServer(async (request, response) => {
    const chunks: Uint8Array[] = [];
    for await (const chunk of request) chunks.push(chunk);
    const { host, connection, 'content-length': length, ...headers } = request.headers;
    const url = new URL(request.url ?? '', backend.url);
    const proxyResponse = await handleSafely({
      url,
      async forward(to = url) {
        const serverResponse = await fetch(to, {
          method: request.method,
          headers: headers as Record<string, string>,
          body: request.method === 'POST' ? Buffer.concat(chunks) : undefined,
        });
        return { status: serverResponse.status, text: await serverResponse.text() };
      },
    });
    if (proxyResponse) {
      response
        .writeHead(proxyResponse.status, { 'content-type': 'application/json' })
        .end(proxyResponse.text);
    } else request.socket.destroy();
  });
  await new Promise<void>((resolve) => proxy.listen(0, '127.0.0.1', resolve));
  return {
    apiUrl: `http://127.0.0.1:${(proxy.address() as AddressInfo).port}/api`,
    close() {
      proxy.closeAllConnections();
      proxy.close();
    },
  };
}

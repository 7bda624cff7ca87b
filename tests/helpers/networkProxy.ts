import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Backend } from '../../backend/server';

interface Asked {
  url: URL;
  /** Asks the back end, at this address or at another one. */
  forward(url?: URL): Promise<{ status: number; text: string }>;
}

/** What comes back; without it the line breaks. */
type Answer = Awaited<ReturnType<Asked['forward']>> | undefined;

/** A road to the back end on which something may happen to requests and answers. */
export async function startProxy(backend: Backend, travel: (asked: Asked) => Promise<Answer>) {
  const travelSafely = (asked: Asked) => travel(asked).catch(() => undefined);
  const road = createServer(async (request, response) => {
    const chunks: Uint8Array[] = [];
    for await (const chunk of request) chunks.push(chunk);
    const { host, connection, 'content-length': length, ...headers } = request.headers;
    const url = new URL(request.url ?? '', backend.url);
    const answer = await travelSafely({
      url,
      async forward(to = url) {
        const given = await fetch(to, {
          method: request.method,
          headers: headers as Record<string, string>,
          body: request.method === 'POST' ? Buffer.concat(chunks) : undefined,
        });
        return { status: given.status, text: await given.text() };
      },
    });
    if (answer) {
      response.writeHead(answer.status, { 'content-type': 'application/json' }).end(answer.text);
    } else request.socket.destroy();
  });
  await new Promise<void>((resolve) => road.listen(0, '127.0.0.1', resolve));
  return {
    apiUrl: `http://127.0.0.1:${(road.address() as AddressInfo).port}/api`,
    close() {
      road.closeAllConnections();
      road.close();
    },
  };
}

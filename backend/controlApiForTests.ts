import type { FastifyInstance } from 'fastify';
import { z } from 'zod';
import type { DemoDataKind } from './demo/resetStore';
import type { PushNotification, PushService } from './fakeServices/pushService';
import type { SentMail } from './fakeServices/sentMails';
import type { InjectedFault } from './http/faultInjection';
import { isLoopbackAddress } from './http/originCheck';
import type { LoggedRequest } from './http/requestLog';

/** Functions by which tests and developers control and inspect the running development server. */
export interface BackendControls {
  /**
   * Returns the logged requests that came after request number `after`, oldest first. Tokens are
   * masked.
   */
  requests(after?: number): LoggedRequest[];
  /** Replaces the list of faults that the server simulates. */
  faults(list: InjectedFault[]): void;
  /** Deletes all data of the server, ends all sessions and creates the given demo data. */
  reset(ranch: DemoDataKind): void;
  /** Returns the mails that a real server would have sent, with their links. */
  mails(): SentMail[];
  /** Sends a push notification to all devices of a user. Returns the number of devices. */
  push(push: PushNotification & { email: string }): number;
}

const faultSchema = z.strictObject({
  method: z.enum(['GET', 'POST']).optional(),
  path: z.string(),
  times: z.int().positive().optional(),
  every: z.int().positive().optional(),
  delayMs: z.number().optional(),
  status: z.int().optional(),
  body: z.unknown().optional(),
  worked: z.literal(true).optional(),
  acceptsRepeated: z.literal(true).optional(),
  repeats: z.literal(true).optional(),
  entries: z.int().nonnegative().optional(),
  drop: z.enum(['request', 'answer']).optional(),
} satisfies Record<keyof InjectedFault, z.ZodType>);

const ranchSchema = z.union([
  z.enum(['demo', 'empty']),
  z.strictObject({ animals: z.int().nonnegative(), activities: z.int().nonnegative() }),
]);

const pushSchema = z.strictObject({
  email: z.string(),
  title: z.string(),
  body: z.string(),
  data: z.record(z.string(), z.unknown()).default({}),
});

/**
 * Serves the paths under `/dev`, by which tests in the browser control the development server and
 * receive push notifications. Rejects requests from other machines.
 */
export const serveControlApiForTests = (
  app: FastifyInstance,
  backend: BackendControls,
  pushService: PushService,
) => {
  app.register(
    async (devApp) => {
      devApp.addHook('onRequest', async ({ ip }, reply) => {
        if (!isLoopbackAddress(ip)) return reply.code(403).send();
      });
      // Parses the JSON bodies of requests to `/dev`, because `disableBodyParsing` has turned off
      // parsing for the whole server.
      devApp.addContentTypeParser(
        'application/json',
        { parseAs: 'string' },
        devApp.getDefaultJsonParser('error', 'error'),
      );
      devApp.setErrorHandler((error, _request, reply) =>
        reply.code(400).send({ error: error instanceof Error ? error.message : String(error) }),
      );
      devApp.get('/requests', async ({ query }) =>
        backend.requests(z.object({ after: z.coerce.number().default(0) }).parse(query).after),
      );
      devApp.post(
        '/faults',
        async ({ body }) => backend.faults(z.array(faultSchema).parse(body)) ?? {},
      );
      devApp.post(
        '/reset',
        async ({ body }) =>
          backend.reset(z.strictObject({ ranch: ranchSchema }).parse(body).ranch) ?? {},
      );
      devApp.post('/push', async ({ body }) => ({ devices: backend.push(pushSchema.parse(body)) }));
      devApp.get('/mails', async () => backend.mails());
      // Serves a stream of server-sent events, from which a browser receives its push
      // notifications.
      devApp.get('/pushes', (request, reply) => {
        const { deviceId } = z.object({ deviceId: z.string() }).parse(request.query);
        reply.hijack();
        reply.raw.writeHead(200, {
          ...reply.getHeaders(),
          'content-type': 'text/event-stream',
          'cache-control': 'no-store',
        } as Record<string, string>);
        pushService.connect(deviceId, reply.raw);
      });
    },
    { prefix: '/dev' },
  );
};

import type { FastifyInstance } from 'fastify';
import { z } from 'zod';
import type { RanchContent } from './demo/resetStore';
import type { PushNotification, PushService } from './fakeServices/pushService';
import type { SentMail } from './fakeServices/sentMails';
import type { InjectedFault } from './http/faultInjection';
import { isLoopbackAddress } from './http/originCheck';
import type { LoggedRequest } from './http/requestLog';

/** What tests and developers have in their hands. */
export interface BackendControls {
  /** What the application sent after request number `after`, oldest first, tokens masked. */
  requests(after?: number): LoggedRequest[];
  /** Replaces the list of things that go wrong. */
  faults(list: InjectedFault[]): void;
  /** Begins anew with another ranch; every session ends. */
  reset(ranch: RanchContent): void;
  /** What a real back end would have mailed, with the links. */
  mails(): SentMail[];
  /** Sends a push to a signed-in browser, whose tap carries `data`; tells to how many devices. */
  push(push: PushNotification & { email: string }): number;
}

const fault = z.strictObject({
  method: z.enum(['GET', 'POST']).optional(),
  path: z.string(),
  times: z.int().positive().optional(),
  every: z.int().positive().optional(),
  delayMs: z.number().optional(),
  status: z.int().optional(),
  body: z.unknown().optional(),
  worked: z.literal(true).optional(),
  repeats: z.literal(true).optional(),
  entries: z.int().nonnegative().optional(),
  drop: z.enum(['request', 'answer']).optional(),
} satisfies Record<keyof InjectedFault, z.ZodType>);

const ranch = z.union([
  z.enum(['demo', 'empty']),
  z.strictObject({ animals: z.int().nonnegative(), activities: z.int().nonnegative() }),
]);

const push = z.strictObject({
  email: z.string(),
  title: z.string(),
  body: z.string(),
  data: z.record(z.string(), z.unknown()).default({}),
});

/** What tests and browser journeys need to look behind the API, for this machine's own pages only. */
export const serveDevelopmentApi = (
  app: FastifyInstance,
  backend: BackendControls,
  pushes: PushService,
) => {
  app.register(
    async (door) => {
      door.addHook('onRequest', async ({ ip }, reply) => {
        if (!isLoopbackAddress(ip)) return reply.code(403).send();
      });
      // Unlike the API's own, these requests come from where all is allowed anyway.
      door.addContentTypeParser(
        'application/json',
        { parseAs: 'string' },
        door.getDefaultJsonParser('error', 'error'),
      );
      door.setErrorHandler((error, _request, reply) =>
        reply.code(400).send({ error: error instanceof Error ? error.message : String(error) }),
      );
      door.get('/requests', async ({ query }) =>
        backend.requests(z.object({ after: z.coerce.number().default(0) }).parse(query).after),
      );
      door.post('/faults', async ({ body }) => backend.faults(z.array(fault).parse(body)) ?? {});
      door.post(
        '/reset',
        async ({ body }) => backend.reset(z.strictObject({ ranch }).parse(body).ranch) ?? {},
      );
      door.post('/push', async ({ body }) => ({ devices: backend.push(push.parse(body)) }));
      door.get('/mails', async () => backend.mails());
      /** Where a browser hears its pushes, as a stream of events. */
      door.get('/pushes', (request, reply) => {
        const { deviceId } = z.object({ deviceId: z.string() }).parse(request.query);
        reply.hijack();
        reply.raw.writeHead(200, {
          ...reply.getHeaders(),
          'content-type': 'text/event-stream',
          'cache-control': 'no-store',
        } as Record<string, string>);
        pushes.listen(deviceId, reply.raw);
      });
    },
    { prefix: '/dev' },
  );
};

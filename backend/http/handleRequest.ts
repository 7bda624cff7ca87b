import { createHash } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { type ZodError, z } from 'zod';
import { ENDPOINTS } from '../endpoints/allEndpoints';
import type { SharedServices } from '../services';
import type { RanchStore } from '../store/ranchStore';
import { authorize } from './authorize';
import type { Endpoint, RequestContext } from './endpoint';
import { withIdsOfRanch } from './existingIdSchemas';
import { type FaultInjector, truncateLists } from './faultInjection';
import { readBody } from './requestBody';
import type { LoggedRequest, RequestLog } from './requestLog';
import {
  ApiError,
  FileResponse,
  InvalidRequest,
  type ResponseEnvelope,
  successEnvelope,
} from './response';

const table = new Map(
  ENDPOINTS.map((endpoint) => [`${endpoint.method} ${endpoint.path}`, endpoint]),
);

/** A long list may be wrong from its first entry to its last. */
const NAMED_PROBLEMS = 20;

/** Says which field is wrong, in words that a developer can act on. */
const problemsOf = (error: ZodError) =>
  error.issues.slice(0, NAMED_PROBLEMS).map((issue) => {
    const field = issue.path.join('.');
    return field ? `${field}: ${issue.message}` : issue.message;
  });

const noFields = z.strictObject({});

const checked = ({ schema = noFields }: Endpoint, sent: unknown, ranch: RanchStore) => {
  if (typeof sent === 'string')
    throw new InvalidRequest(['The body has to be JSON, and be called so.']);
  const form = typeof schema === 'function' ? schema(sent) : schema;
  const result = withIdsOfRanch(ranch, () => form.safeParse(sent));
  if (!result.success) throw new InvalidRequest(problemsOf(result.error));
  return result.data;
};

/** Looking one up takes longer than most answers. */
const zones = new Map<string, string>();

const knownZone = (zone: string) => {
  try {
    const name =
      zones.get(zone) ?? Intl.DateTimeFormat('en', { timeZone: zone }).resolvedOptions().timeZone;
    zones.set(zone, name);
    return name;
  } catch {
    throw new InvalidRequest([`X-TimeZone: ${zone} is no time zone`]);
  }
};

/** Who asks, what for, and what they have sent with it. */
const hear = async (request: FastifyRequest, entry: LoggedRequest, services: SharedServices) => {
  const { method, path } = entry;
  const endpoint = table.get(`${method} ${path}`);
  if (!endpoint)
    throw new InvalidRequest([`${method} ${path}: there is no such endpoint`], 404, 404);
  const caller = authorize(endpoint, request.headers, services);
  if (method === 'GET') return { endpoint, caller, sent: request.query, files: [] };
  const { sent, files } = await readBody(request, endpoint);
  entry.body = sent;
  return { endpoint, caller, sent, files };
};

const answerTo = (
  { headers, ip }: FastifyRequest,
  { endpoint, caller, sent, files }: Awaited<ReturnType<typeof hear>>,
  services: SharedServices,
): ResponseEnvelope => {
  const read = checked(endpoint, sent, caller.ranch);
  // Devices know this machine by different names: links have to use the one that was called.
  const url = `http://${headers.host}`;
  const call = {
    ...services,
    ...caller,
    query: read,
    body: read,
    files,
    address: ip,
    timeZone: knownZone(String(headers['x-timezone'] ?? 'UTC')),
    locale: headers['accept-language'],
    apiUrl: `${url}/api`,
    page: headers.origin ?? url,
  } as unknown as RequestContext<never, never>;
  const { store } = services;
  const envelope = successEnvelope(
    store.transaction(() => store.withOneTimestamp(() => endpoint.handle(call))),
  );
  return endpoint.now ? { ...envelope, currentUtcDateTime: store.watermark() } : envelope;
};

/** The road of every request: written down, hit by a fault if one is set, answered in the one shape. */
export const createRequestHandler =
  (services: SharedServices, journal: RequestLog, faults: FaultInjector) =>
  async (request: FastifyRequest, reply: FastifyReply) => {
    // Nobody shall find the ranch in the browser's cache after a sign-out.
    reply.header('cache-control', 'no-store');
    const path = `/${(request.params as { '*': string })['*']}`;
    const { method, query, headers } = request;
    const entry = journal.add({ method, path, query, headers });
    const heard = await hear(request, entry, services).catch((error: unknown) => ({ error }));
    const fault = faults.findFault(method, path);
    if (fault?.delayMs) await wait(fault.delayMs);
    if (fault?.drop === 'request') return hangUp(reply);
    if ((fault?.worked || fault?.repeats) && !('error' in heard)) work(request, heard, services);
    if (fault && (fault.status || fault.body !== undefined)) {
      entry.status = fault.status ?? 200;
      entry.answer = fault.body;
      return reply.code(entry.status).send(fault.body);
    }
    try {
      entry.status = 200;
      if ('error' in heard) throw heard.error;
      const answer = answerTo(request, heard, services);
      entry.answer =
        fault?.entries === undefined
          ? answer
          : { ...answer, result: truncateLists(answer.result, fault.entries) };
    } catch (error) {
      const refusal = error instanceof ApiError ? error : broken(error);
      entry.status = refusal.httpStatus;
      entry.answer = refusal.envelope(headers['accept-language']);
      if (refusal instanceof InvalidRequest) entry.problems = refusal.errors;
      // What was left unread of its body would stand before the next request.
      if (refusal.httpStatus === 413) reply.header('connection', 'close');
    }
    if (fault?.drop === 'answer') return hangUp(reply);
    const { result } = entry.answer as ResponseEnvelope;
    if (result instanceof FileResponse) return download(reply, entry, result);
    if ('endpoint' in heard && heard.endpoint.lasting) return sendOnce(request, reply, entry);
    return reply.code(entry.status).send(entry.answer);
  };

/** Whatever it says, somebody else will hear it. */
const work = (...given: Parameters<typeof answerTo>) => {
  try {
    answerTo(...given);
  } catch {
    // The next time says the same.
  }
};

const download = async (
  reply: FastifyReply,
  entry: LoggedRequest,
  { name, type, write }: FileResponse,
) => {
  const content = await write();
  entry.answer = `${name}, ${content.length} bytes`;
  const fileName = `attachment; filename*=UTF-8''${encodeURIComponent(name)}`;
  return reply.headers({ 'content-type': type, 'content-disposition': fileName }).send(content);
};

/** A client that has this very answer already gets 304. */
const sendOnce = ({ headers }: FastifyRequest, reply: FastifyReply, { answer }: LoggedRequest) => {
  const text = JSON.stringify(answer);
  const tag = `W/"${createHash('sha1').update(text).digest('base64url')}"`;
  reply.headers({ etag: tag, 'cache-control': 'no-cache', vary: 'Origin, Accept-Language' });
  return headers['if-none-match'] === tag
    ? reply.code(304).send()
    : reply.type('application/json').send(text);
};

const hangUp = (reply: FastifyReply) => {
  reply.hijack();
  reply.raw.socket?.destroy();
};

/** A fault of the back end's own must not look like one of the application. */
const broken = (error: unknown) => {
  console.error(error);
  return new ApiError([`The development back end failed: ${error}`], 500, 500);
};

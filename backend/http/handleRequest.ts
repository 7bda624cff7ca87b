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
import { NOT_JSON_MESSAGE, readBody } from './requestBody';
import type { LoggedRequest, RequestLog } from './requestLog';
import {
  ApiError,
  FileResponse,
  InvalidRequest,
  type ResponseEnvelope,
  successEnvelope,
} from './response';

const endpointsByRoute = new Map(
  ENDPOINTS.map((endpoint) => [`${endpoint.method} ${endpoint.path}`, endpoint]),
);

/** A body with a long list can have one problem for each entry. */
const MAX_REPORTED_PROBLEMS = 20;

/** Returns messages that name the wrong fields, such as "animals.0.weight: must be a number". */
const describeProblems = (error: ZodError) =>
  error.issues.slice(0, MAX_REPORTED_PROBLEMS).map((issue) => {
    const field = issue.path.join('.');
    return field ? `${field}: ${issue.message}` : issue.message;
  });

const noFields = z.strictObject({});

/** Validates the query or body of a request. Throws if it doesn't match the endpoint's schema. */
const parseData = ({ schema = noFields }: Endpoint, data: unknown, ranch: RanchStore) => {
  if (typeof data === 'string') throw new InvalidRequest([NOT_JSON_MESSAGE]);
  const chosenSchema = typeof schema === 'function' ? schema(data) : schema;
  const result = withIdsOfRanch(ranch, () => chosenSchema.safeParse(data));
  if (!result.success) throw new InvalidRequest(describeProblems(result.error));
  return result.data;
};

/**
 * Cache of valid time zones. Checking one by `Intl.DateTimeFormat` takes longer than most requests.
 */
const resolvedTimeZones = new Map<string, string>();

const resolveTimeZone = (zone: string) => {
  try {
    const name =
      resolvedTimeZones.get(zone) ??
      Intl.DateTimeFormat('en', { timeZone: zone }).resolvedOptions().timeZone;
    resolvedTimeZones.set(zone, name);
    return name;
  } catch {
    throw new InvalidRequest([`X-TimeZone: ${zone} is not a time zone`]);
  }
};

/** Finds the endpoint, checks the access token, and only then reads the body. */
const readRequest = async (
  request: FastifyRequest,
  entry: LoggedRequest,
  services: SharedServices,
) => {
  const { method, path } = entry;
  const endpoint = endpointsByRoute.get(`${method} ${path}`);
  if (!endpoint)
    throw new InvalidRequest([`${method} ${path}: there is no such endpoint`], 404, 404);
  const caller = authorize(endpoint, request.headers, services);
  if (method === 'GET') return { endpoint, caller, data: request.query, files: [] };
  const { data, files } = await readBody(request, endpoint);
  entry.body = data;
  return { endpoint, caller, data, files };
};

/** Runs the endpoint's handler in a transaction and returns the response. */
const runEndpoint = (
  { headers, ip }: FastifyRequest,
  { endpoint, caller, data, files }: Awaited<ReturnType<typeof readRequest>>,
  services: SharedServices,
): ResponseEnvelope => {
  const parsedData = parseData(endpoint, data, caller.ranch);
  // Phones and browsers reach this machine by different host names, so links use the requested one.
  const serverUrl = `http://${headers.host}`;
  const context = {
    ...services,
    ...caller,
    query: parsedData,
    body: parsedData,
    files,
    ipAddress: ip,
    timeZone: resolveTimeZone(String(headers['x-timezone'] ?? 'UTC')),
    locale: headers['accept-language'],
    apiUrl: `${serverUrl}/api`,
    appOrigin: headers.origin ?? serverUrl,
  } as unknown as RequestContext<never, never>;
  const { store } = services;
  const envelope = successEnvelope(
    store.transaction(() => store.withOneTimestamp(() => endpoint.handle(context))),
  );
  return endpoint.returnsWatermark
    ? { ...envelope, currentUtcDateTime: store.watermark() }
    : envelope;
};

/**
 * Returns the handler of all API requests. Each request is logged, and a simulated fault can delay
 * it, drop it or replace its response.
 */
export const createRequestHandler =
  (services: SharedServices, requestLog: RequestLog, faultInjector: FaultInjector) =>
  async (request: FastifyRequest, reply: FastifyReply) => {
    // Prevents that the ranch's data stays in the browser's cache after the user has signed out.
    reply.header('cache-control', 'no-store');
    const path = `/${(request.params as { '*': string })['*']}`;
    const { method, query, headers } = request;
    const entry = requestLog.add({ method, path, query, headers });
    const received = await readRequest(request, entry, services).catch((error: unknown) => ({
      error,
    }));
    const fault = faultInjector.findFault(method, path);
    if (fault?.delayMs) await wait(fault.delayMs);
    if (fault?.drop === 'request') return closeConnection(reply);
    if ((fault?.worked || fault?.repeats) && !('error' in received)) {
      runAndDiscardResponse(request, received, services);
    }
    if (fault && (fault.status || fault.body !== undefined)) {
      entry.status = fault.status ?? 200;
      entry.answer = fault.body;
      return reply.code(entry.status).send(fault.body);
    }
    try {
      entry.status = 200;
      if ('error' in received) throw received.error;
      const response = runEndpoint(request, received, services);
      entry.answer =
        fault?.entries === undefined
          ? response
          : { ...response, result: truncateLists(response.result, fault.entries) };
    } catch (error) {
      const apiError = error instanceof ApiError ? error : toInternalError(error);
      entry.status = apiError.httpStatus;
      entry.answer = apiError.envelope(headers['accept-language']);
      if (apiError instanceof InvalidRequest) entry.problems = apiError.errors;
      // The unread rest of a body that is too large would be taken for the next request.
      if (apiError.httpStatus === 413) reply.header('connection', 'close');
    }
    if (fault?.drop === 'answer') return closeConnection(reply);
    const { result } = entry.answer as ResponseEnvelope;
    if (result instanceof FileResponse) return sendFile(reply, entry, result);
    if ('endpoint' in received && received.endpoint.isCacheable) {
      return sendWithEtag(request, reply, entry);
    }
    return reply.code(entry.status).send(entry.answer);
  };

/** Runs the endpoint only for its effect on the data. */
const runAndDiscardResponse = (...parameters: Parameters<typeof runEndpoint>) => {
  try {
    runEndpoint(...parameters);
  } catch {
    // The error is ignored, because the response is never sent.
  }
};

const sendFile = async (
  reply: FastifyReply,
  entry: LoggedRequest,
  { name, type, write }: FileResponse,
) => {
  const content = await write();
  entry.answer = `${name}, ${content.length} bytes`;
  const fileName = `attachment; filename*=UTF-8''${encodeURIComponent(name)}`;
  return reply.headers({ 'content-type': type, 'content-disposition': fileName }).send(content);
};

/**
 * Sends the response with an ETag, or status 304 if the client has the same response in its cache.
 */
const sendWithEtag = (
  { headers }: FastifyRequest,
  reply: FastifyReply,
  { answer }: LoggedRequest,
) => {
  const text = JSON.stringify(answer);
  const tag = `W/"${createHash('sha1').update(text).digest('base64url')}"`;
  reply.headers({ etag: tag, 'cache-control': 'no-cache', vary: 'Origin, Accept-Language' });
  return headers['if-none-match'] === tag
    ? reply.code(304).send()
    : reply.type('application/json').send(text);
};

const closeConnection = (reply: FastifyReply) => {
  reply.hijack();
  reply.raw.socket?.destroy();
};

/** Logs an unexpected error of the server and returns it with status 500. */
const toInternalError = (error: unknown) => {
  console.error(error);
  return new ApiError([`The development server failed: ${error}`], 500, 500);
};

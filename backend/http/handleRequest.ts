import { createHash } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { type ZodError, z } from 'zod';
import { ENDPOINTS } from '../endpoints/allEndpoints';
import type { SharedServices } from '../sharedServices';
import type { RanchStore } from '../store/ranchStore';
import {
  ApiError,
  createSuccessEnvelope,
  FileResponse,
  MalformedRequestError,
  type ResponseEnvelope,
} from './apiResponsesAndErrors';
import { authorize } from './authorize';
import type { Endpoint, RequestContext } from './defineEndpoint';
import { parseWithIdsOfRanch } from './existingIdSchemas';
import { type FaultInjector, truncateLists } from './faultInjection';
import { NOT_JSON_MESSAGE, readBody } from './requestBody';
import type { LoggedRequest, RequestLog } from './requestLog';

const endpointsByRoute = new Map(
  ENDPOINTS.map((endpoint) => [`${endpoint.method} ${endpoint.path}`, endpoint]),
);

/**
 * Maximum number of error messages for invalid fields in a request. A long list could otherwise
 * cause one message for each entry.
 */
const MAX_REPORTED_PROBLEMS = 20;

/**
 * Returns error messages that name the invalid fields of a request, such as "animals.0.weight: must
 * be a number".
 */
const describeProblems = (error: ZodError) =>
  error.issues.slice(0, MAX_REPORTED_PROBLEMS).map((issue) => {
    const field = issue.path.join('.');
    return field ? `${field}: ${issue.message}` : issue.message;
  });

const noFields = z.strictObject({});

/**
 * Validates the query string or body of a request. Throws if the data doesn't match the endpoint's
 * schema.
 */
const parseData = ({ schema = noFields }: Endpoint, data: unknown, ranch: RanchStore) => {
  if (typeof data === 'string') throw new MalformedRequestError([NOT_JSON_MESSAGE]);
  const chosenSchema = typeof schema === 'function' ? schema(data) : schema;
  const result = parseWithIdsOfRanch(ranch, () => chosenSchema.safeParse(data));
  if (!result.success) throw new MalformedRequestError(describeProblems(result.error));
  return result.data;
};

/**
 * Time zones that are known to be valid. They are cached, because `Intl.DateTimeFormat` needs more
 * time to check a time zone than the server needs for most requests.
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
    throw new MalformedRequestError([`X-TimeZone: ${zone} is not a time zone`]);
  }
};

/**
 * Finds the endpoint of a request and checks the access token. Only then reads the request body.
 */
const readRequest = async (
  request: FastifyRequest,
  entry: LoggedRequest,
  services: SharedServices,
) => {
  const { method, path } = entry;
  const endpoint = endpointsByRoute.get(`${method} ${path}`);
  if (!endpoint)
    throw new MalformedRequestError([`${method} ${path}: there is no such endpoint`], 404, 404);
  const caller = authorize(endpoint, request.headers, services);
  if (method === 'GET') return { endpoint, caller, data: request.query, files: [] };
  const { data, files } = await readBody(request, endpoint);
  entry.body = data;
  return { endpoint, caller, data, files };
};

/** Runs an endpoint in a database transaction and returns the response. */
const runEndpoint = (
  { headers, ip }: FastifyRequest,
  { endpoint, caller, data, files }: Awaited<ReturnType<typeof readRequest>>,
  services: SharedServices,
): ResponseEnvelope => {
  const parsedData = parseData(endpoint, data, caller.ranch);
  // Phones and browsers reach the server by different host names, so links contain the host name of
  // the request.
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
  const envelope = createSuccessEnvelope(
    store.transaction(() => store.withOneTimestamp(() => endpoint.handle(context))),
  );
  return endpoint.returnsWatermark
    ? { ...envelope, currentUtcDateTime: store.watermark() }
    : envelope;
};

/**
 * Returns whether a request adds a record that the server has already added. The app repeats such
 * requests if the first response was lost.
 */
const addsRecordAgain = ({ body }: LoggedRequest, { store }: SharedServices) => {
  const { id, taskIds, frontendBatchId } = (body ?? {}) as Record<string, unknown>;
  const findKey = store.sql('SELECT 1 FROM sent WHERE name = ?');
  return !id && !taskIds && findKey.get(String(frontendBatchId)) !== undefined;
};

/**
 * Returns the function that handles all API requests. Each request is logged. A simulated fault can
 * delay the request, drop it or replace its response.
 */
export const createRequestHandler =
  (services: SharedServices, requestLog: RequestLog, faultInjector: FaultInjector) =>
  async (request: FastifyRequest, reply: FastifyReply) => {
    // Browsers must not cache responses, because the ranch's data would stay in the cache after the
    // user has signed out.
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
    const isAccepted =
      fault?.acceptsRepeated && ('error' in received || addsRecordAgain(entry, services));
    if (fault && !isAccepted && (fault.status || fault.body !== undefined)) {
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
      if (apiError instanceof MalformedRequestError) entry.problems = apiError.errors;
      // When a request body is too large, the connection is closed. Otherwise the server would read
      // the rest of the body as the next request.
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

/** The endpoint runs only to change the data. Its response is replaced by the simulated fault. */
const runAndDiscardResponse = (...parameters: Parameters<typeof runEndpoint>) => {
  try {
    runEndpoint(...parameters);
  } catch {
    // Errors of the endpoint are ignored, because its response is never sent.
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
 * Sends a response with an ETag. If the browser already has the same response in its cache, sends
 * only the HTTP status 304.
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

/** Logs an unexpected error of the server, and sends the error to the app with HTTP status 500. */
const toInternalError = (error: unknown) => {
  console.error(error);
  return new ApiError([`The development server failed: ${error}`], 500, 500);
};

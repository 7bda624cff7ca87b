import multipart from '@fastify/multipart';
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { ApiError, MalformedRequestError } from './apiResponsesAndErrors';
import type { Endpoint, UploadedFile } from './defineEndpoint';

const KILOBYTE = 1024;
const MEGABYTE = 1024 * KILOBYTE;

/** Maximum size of a JSON request body. The longest bodies contain the weights of a whole herd. */
const MAX_BODY_SIZE = { public: 16 * KILOBYTE, signedIn: 4 * MEGABYTE };

/** Limits of a multipart request body. The app sends up to four pictures of 5 MB. */
const UPLOAD_LIMITS = { files: 4, fileSize: 6 * MEGABYTE, fields: 20, fieldSize: 64 * KILOBYTE };

export const NOT_JSON_MESSAGE = 'The body must be JSON, with the content type application/json.';

interface RequestBody {
  data: unknown;
  files: UploadedFile[];
}

/**
 * Stops the web framework Fastify from reading request bodies, so that the server can reject a
 * request before it reads the body.
 */
export const disableBodyParsing = (app: FastifyInstance) => {
  app.removeAllContentTypeParsers();
  app.addContentTypeParser('*', (_request, _stream, done) => done(null));
  app.register(multipart, { limits: UPLOAD_LIMITS });
};

const tooLarge = (maxSize: number) =>
  new ApiError([`This may not be larger than ${maxSize / KILOBYTE} KB.`], 413, 413);

const readText = async ({ raw, headers }: FastifyRequest, maxSize: number) => {
  if (Number(headers['content-length']) > maxSize) throw tooLarge(maxSize);
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of raw as AsyncIterable<Buffer>) {
    size += chunk.length;
    if (size > maxSize) throw tooLarge(maxSize);
    chunks.push(chunk);
  }
  return Buffer.concat(chunks).toString();
};

/**
 * Parses a JSON request body. Invalid JSON is returned as text, which `createRequestHandler`
 * rejects with an error message.
 */
const parseJson = (text: string): unknown => {
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    return text;
  }
};

/**
 * Converts errors of the multipart parser to an error message, which the server sends as a
 * response.
 */
const rejectUpload = (error: Error & { statusCode?: number }) => {
  if (error instanceof ApiError || !error.statusCode) throw error;
  throw new MalformedRequestError([error.message], error.statusCode, error.statusCode);
};

/**
 * Parses a multipart request body. If a field occurs several times, its values are returned as a
 * list.
 */
const readUpload = async (request: FastifyRequest): Promise<RequestBody> => {
  const fields: Record<string, string | string[]> = {};
  const files: UploadedFile[] = [];
  for await (const part of request.parts()) {
    if (part.type === 'file') {
      const content = await part.toBuffer().catch(() => {
        throw tooLarge(UPLOAD_LIMITS.fileSize);
      });
      files.push({ field: part.fieldname, name: part.filename, type: part.mimetype, content });
    } else {
      const earlier = fields[part.fieldname];
      const value = String(part.value);
      fields[part.fieldname] = earlier === undefined ? value : [earlier, value].flat();
    }
  }
  return { data: fields, files };
};

export const readBody = async (
  request: FastifyRequest,
  { isPublic, acceptsFiles }: Endpoint,
): Promise<RequestBody> => {
  if (request.isMultipart()) {
    if (acceptsFiles) return readUpload(request).catch(rejectUpload);
    throw new MalformedRequestError([NOT_JSON_MESSAGE]);
  }
  const text = await readText(request, isPublic ? MAX_BODY_SIZE.public : MAX_BODY_SIZE.signedIn);
  const isJson = /^application\/json\b/.test(request.headers['content-type'] ?? '');
  return { data: isJson ? parseJson(text) : text || undefined, files: [] };
};

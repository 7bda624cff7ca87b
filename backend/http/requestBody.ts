import multipart from '@fastify/multipart';
import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { Endpoint, UploadedFile } from './endpoint';
import { ApiError, InvalidRequest } from './response';

const KILOBYTE = 1024;
const MEGABYTE = 1024 * KILOBYTE;

/** Requests without a sign-in are short; the weights of a whole herd are the longest. */
const LONGEST = { open: 16 * KILOBYTE, signedIn: 4 * MEGABYTE };

/** The application sends up to four pictures of 5 MB. */
const UPLOAD = { files: 4, fileSize: 6 * MEGABYTE, fields: 20, fieldSize: 64 * KILOBYTE };

interface RequestBody {
  sent: unknown;
  files: UploadedFile[];
}

/** Nothing is read before it is known who asks. */
export const disableBodyParsing = (app: FastifyInstance) => {
  app.removeAllContentTypeParsers();
  app.addContentTypeParser('*', (_request, _stream, done) => done(null));
  app.register(multipart, { limits: UPLOAD });
};

const tooLarge = (most: number) =>
  new ApiError([`This may not be larger than ${most / KILOBYTE} KB.`], 413, 413);

const readText = async ({ raw, headers }: FastifyRequest, most: number) => {
  if (Number(headers['content-length']) > most) throw tooLarge(most);
  const parts: Buffer[] = [];
  let size = 0;
  for await (const part of raw as AsyncIterable<Buffer>) {
    size += part.length;
    if (size > most) throw tooLarge(most);
    parts.push(part);
  }
  return Buffer.concat(parts).toString();
};

/** What is no JSON stays the text it is, and is refused by name. */
const parsed = (text: string): unknown => {
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    return text;
  }
};

/** What is wrong with an upload's form or size is the sender's fault. */
const refuseUpload = (error: Error & { statusCode?: number }) => {
  if (error instanceof ApiError || !error.statusCode) throw error;
  throw new InvalidRequest([error.message], error.statusCode, error.statusCode);
};

/** Takes a multipart body apart; a field that comes more than once becomes a list. */
const readUpload = async (request: FastifyRequest): Promise<RequestBody> => {
  const sent: Record<string, string | string[]> = {};
  const files: UploadedFile[] = [];
  for await (const part of request.parts()) {
    if (part.type === 'file') {
      const content = await part.toBuffer().catch(() => {
        throw tooLarge(UPLOAD.fileSize);
      });
      files.push({ field: part.fieldname, name: part.filename, type: part.mimetype, content });
    } else {
      const known = sent[part.fieldname];
      const value = String(part.value);
      sent[part.fieldname] = known === undefined ? value : [known, value].flat();
    }
  }
  return { sent, files };
};

export const readBody = async (
  request: FastifyRequest,
  { open, files }: Endpoint,
): Promise<RequestBody> => {
  if (request.isMultipart()) {
    if (files) return readUpload(request).catch(refuseUpload);
    throw new InvalidRequest(['The body has to be JSON, and be called so.']);
  }
  const text = await readText(request, open ? LONGEST.open : LONGEST.signedIn);
  const isJson = /^application\/json\b/.test(request.headers['content-type'] ?? '');
  return { sent: isJson ? parsed(text) : text || undefined, files: [] };
};

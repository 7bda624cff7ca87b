import multipart from '@fastify/multipart';
import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { UploadedFile } from './endpoint';

const MEGABYTE = 1024 * 1024;
export const LARGEST_BODY = 32 * MEGABYTE;

/** What is no JSON stays the text it is, and the endpoint's schema refuses it by name. */
const parsed = (text: string): unknown => {
  try {
    return text ? JSON.parse(text) : undefined;
  } catch {
    return text;
  }
};

export const readBodies = (app: FastifyInstance) => {
  app.removeAllContentTypeParsers();
  app.addContentTypeParser('application/json', { parseAs: 'string' }, (_request, text, done) =>
    done(null, parsed(String(text))),
  );
  app.addContentTypeParser('*', { parseAs: 'string' }, (_request, text, done) => done(null, text));
  app.register(multipart, { limits: { fileSize: 16 * MEGABYTE } });
};

/** Takes a multipart body apart; a field that comes more than once becomes a list. */
export const readUpload = async (request: FastifyRequest) => {
  const fields: Record<string, string | string[]> = {};
  const files: UploadedFile[] = [];
  for await (const part of request.parts()) {
    if (part.type === 'file') {
      const content = await part.toBuffer();
      files.push({ field: part.fieldname, name: part.filename, type: part.mimetype, content });
    } else {
      const known = fields[part.fieldname];
      const value = String(part.value);
      fields[part.fieldname] = known === undefined ? value : [known, value].flat();
    }
  }
  return { fields, files };
};

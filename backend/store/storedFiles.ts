import { randomBytes } from 'node:crypto';
import type { FastifyInstance } from 'fastify';
import type { Store } from './store';

interface KeptFile {
  name: string;
  type: string;
  content: Uint8Array;
}

/** Keeps a file under a key that nobody can guess: pictures and reports are fetched without a token. */
export const storeFile = (store: Store, { name, type, content }: KeptFile) => {
  const key = randomBytes(24).toString('base64url');
  store
    .sql('INSERT INTO files (key, name, type, content) VALUES (?, ?, ?, ?)')
    .run(key, name, type, content);
  return key;
};

export const serveStoredFiles = (app: FastifyInstance, store: Store) => {
  app.get<{ Params: { key: string } }>('/api/media/:key', async ({ params }, reply) => {
    const file = store.sql('SELECT name, type, content FROM files WHERE key = ?').get(params.key);
    if (!file) return reply.code(404).send();
    const { name, type, content } = file as unknown as KeptFile;
    return reply
      .headers({
        'content-type': /^(image\/(jpeg|png|webp|gif|heic)|application\/pdf)$/.test(type)
          ? type
          : 'application/octet-stream',
        'content-disposition': `inline; filename*=UTF-8''${encodeURIComponent(name)}`,
        'x-content-type-options': 'nosniff',
        'cache-control': 'no-store',
      })
      .send(Buffer.from(content));
  });
};

import { randomBytes } from 'node:crypto';
import type { FastifyInstance } from 'fastify';
import type { Store } from './store';

interface StoredFile {
  name: string;
  type: string;
  content: Uint8Array;
}

/**
 * Stores a file and returns its random key. Anyone who knows the key can download the file without
 * an access token.
 */
export const storeFile = (store: Store, { name, type, content }: StoredFile) => {
  const key = randomBytes(24).toString('base64url');
  store
    .sql('INSERT INTO files (key, name, type, content) VALUES (?, ?, ?, ?)')
    .run(key, name, type, content);
  return key;
};

/** Serves uploaded pictures and finished reports. */
export const serveStoredFiles = (app: FastifyInstance, store: Store) => {
  app.get<{ Params: { key: string } }>('/api/media/:key', async ({ params }, reply) => {
    const file = store.sql('SELECT name, type, content FROM files WHERE key = ?').get(params.key);
    if (!file) return reply.code(404).send();
    const { name, type, content } = file as unknown as StoredFile;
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

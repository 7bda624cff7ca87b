import { basename } from 'node:path';
import website from '@fastify/static';
import type { FastifyInstance } from 'fastify';

const HEADERS = {
  // What the page itself may load stands in it, where its build has put it.
  'Content-Security-Policy': "frame-ancestors 'self'",
  // Mailed links carry a token in their address.
  'Referrer-Policy': 'no-referrer',
};

/** A built file carries the hash of its content in its name, and so never changes. */
const isHashed = (file: string) => /[.-][0-9a-f]{32}\./.test(basename(file));

/** The built browser application: any address that is no file is one of its screens. */
export const serveWebApp = (app: FastifyInstance, root: string) => {
  app.register(website, {
    root,
    preCompressed: true,
    cacheControl: false,
    setHeaders: (response, file) => {
      response.header(
        'Cache-Control',
        isHashed(file) ? 'public, max-age=31536000, immutable' : 'no-cache',
      );
      for (const [name, value] of Object.entries(HEADERS)) response.header(name, value);
    },
  });
  app.setNotFoundHandler((request, reply) => {
    const [path = ''] = request.url.split('?');
    const isScreen = request.method === 'GET' && !/^\/(api|dev)\b|\.\w+$/.test(path);
    return isScreen ? reply.sendFile('index.html') : reply.code(404).send();
  });
};

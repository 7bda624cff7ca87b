import { basename } from 'node:path';
import website from '@fastify/static';
import type { FastifyInstance } from 'fastify';

const HEADERS = {
  // Forbids other sites to show the app in a frame. The page itself contains the other rules.
  'Content-Security-Policy': "frame-ancestors 'self'",
  // Links in mails contain a token, which other sites must not receive.
  'Referrer-Policy': 'no-referrer',
};

/** Files with a content hash in their name never change, so browsers may cache them for a year. */
const isHashed = (file: string) => /[.-][0-9a-f]{32}\./.test(basename(file));

/**
 * Serves the built browser app. Paths without a file return `index.html`, which opens the app's
 * screen.
 */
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

import { readFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import website from '@fastify/static';
import type { FastifyInstance } from 'fastify';

const HEADERS = {
  // Prevents other websites from showing the app in a frame. All other security rules are in the
  // app's HTML page.
  'Content-Security-Policy': "frame-ancestors 'self'",
  // The app's URL can contain a token from a link in a mail. This header prevents browsers from
  // sending the URL to other websites.
  'Referrer-Policy': 'no-referrer',
};

/**
 * Returns whether a file has a hash of its content in its name. Such files never change, so
 * browsers may cache them for a year.
 */
const isHashed = (file: string) => /[.-][0-9a-f]{32}\./.test(basename(file));

/**
 * Serves the browser version of the app. If there is no file for a path, the response is
 * `index.html`, in which the app opens the screen for this path.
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

/** Serves only the pages that phones open in a browser. The browser app has them, too. */
export const servePagesForPhones = (app: FastifyInstance) => {
  for (const page of ['privacy.html', 'drawing.html'])
    app.get(`/${page}`, async (_request, reply) =>
      reply.type('text/html; charset=utf-8').send(await readFile(join('public', page))),
    );
};

import type { FastifyInstance } from 'fastify';

const ALLOWED = {
  'access-control-allow-origin': '*',
  // Pictures are shown by pages that accept only what allows it.
  'cross-origin-resource-policy': 'cross-origin',
};

const ASKED = {
  'access-control-allow-methods': 'GET, POST',
  'access-control-allow-headers':
    'Authorization, Content-Type, Organization, Request-Origin, os_version, Accept-Language, app_version, X-TimeZone',
  'access-control-max-age': '86400',
};

/** While developing, the page comes from another port than the API. */
export const crossOrigin = (app: FastifyInstance) => {
  app.addHook('onRequest', async (_request, reply) => {
    reply.headers(ALLOWED);
  });
  app.options('/*', (_request, reply) => reply.headers(ASKED).code(204).send());
};

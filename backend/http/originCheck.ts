import { hostname } from 'node:os';
import type { FastifyInstance } from 'fastify';
import { ApiError } from './response';

const OWN_NAMES = new Set(
  ['localhost', '127.0.0.1', '[::1]', hostname(), `${hostname()}.local`].map((name) =>
    name.toLowerCase(),
  ),
);

/** What Android's emulators call the machine that they run on; in a network it may be another. */
const EMULATED = /^http:\/\/10\.0\.[23]\.2(:\d+)?$/;

const LOOPBACK = /^(127\.|::1$|::ffff:127\.)/;

/** Whether somebody at this machine asks, and not another one in its network. */
export const isLoopbackAddress = (ip: string) => LOOPBACK.test(ip);

/**
 * Whether a page's address is one of this machine's: by any of its names, or by the number at which
 * the connection has arrived. Any other is that of a foreign page, which speaks through a visitor's
 * browser. Nothing may stand beside the name: mailed links begin with it, and not every mail program
 * would read `localhost\\@elsewhere` as we do.
 */
export const isOwnOrigin = (address: string, arrivedAt = '') => {
  const { origin, hostname: name = '' } = URL.parse(address) ?? {};
  const number = arrivedAt.replace('::ffff:', '');
  const isKnown = OWN_NAMES.has(name) || name === number || name === `[${number}]`;
  return isKnown && origin === address.toLowerCase();
};

const ASKED = {
  'access-control-allow-methods': 'GET, POST',
  'access-control-allow-headers':
    'Authorization, Content-Type, Organization, Request-Origin, os_version, Accept-Language, app_version, X-TimeZone',
  'access-control-max-age': '86400',
};

/** Lets only this machine's own pages in; while developing, they come from another port than the API. */
export const rejectForeignOrigins = (app: FastifyInstance) => {
  app.addHook('onRequest', async ({ headers: { host, origin }, socket }, reply) => {
    const called = `http://${host}`;
    const isKnown = (address: string) =>
      isOwnOrigin(address, socket.localAddress) || (address === called && EMULATED.test(address));
    const stranger = [called, origin].find((one) => one !== undefined && !isKnown(one));
    if (stranger !== undefined) {
      const refusal = new ApiError([`${stranger} is no address of this machine.`], 403);
      return reply.code(403).send(refusal.envelope());
    }
    reply.headers({
      // Pictures are shown by pages that accept only what allows it.
      'cross-origin-resource-policy': 'same-site',
      ...(origin && { 'access-control-allow-origin': origin, vary: 'Origin' }),
    });
  });
  app.options('/*', (_request, reply) => reply.headers(ASKED).code(204).send());
};

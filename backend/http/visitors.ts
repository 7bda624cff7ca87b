import { hostname } from 'node:os';
import type { FastifyInstance } from 'fastify';
import { Refusal } from './answer';

/** The last two are what Android's emulators call the machine that they run on. */
const OWN_NAMES = new Set(
  [
    'localhost',
    '127.0.0.1',
    '[::1]',
    hostname(),
    `${hostname()}.local`,
    '10.0.2.2',
    '10.0.3.2',
  ].map((name) => name.toLowerCase()),
);

const LOOPBACK = /^(127\.|::1$|::ffff:127\.)/;

/** Whether somebody at this machine asks, and not another one in its network. */
export const isThisMachine = (ip: string) => LOOPBACK.test(ip);

/**
 * Whether an address is one of this machine's: by any of its names, or by the number at which the
 * connection has arrived. Any other is that of a foreign page, which speaks through a visitor's browser.
 */
export const isOwn = (address: string, arrivedAt = '') => {
  const name = URL.parse(address)?.hostname;
  const number = arrivedAt.replace('::ffff:', '');
  return !!name && (OWN_NAMES.has(name) || name === number || name === `[${number}]`);
};

const ASKED = {
  'access-control-allow-methods': 'GET, POST',
  'access-control-allow-headers':
    'Authorization, Content-Type, Organization, Request-Origin, os_version, Accept-Language, app_version, X-TimeZone',
  'access-control-max-age': '86400',
};

/** Lets only this machine's own pages in; while developing, they come from another port than the API. */
export const admitOwnPages = (app: FastifyInstance) => {
  app.addHook('onRequest', async ({ headers: { host, origin }, socket }, reply) => {
    const stranger = [`http://${host}`, origin].find(
      (address) => address !== undefined && !isOwn(address, socket.localAddress),
    );
    if (stranger) {
      const refusal = new Refusal([`${stranger} is no address of this machine.`], 403);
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

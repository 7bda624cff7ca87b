import { hostname } from 'node:os';
import type { FastifyInstance } from 'fastify';
import { ApiError } from './apiResponsesAndErrors';

const LOCAL_HOST_NAMES = new Set(
  ['localhost', '127.0.0.1', '[::1]', hostname(), `${hostname()}.local`].map((name) =>
    name.toLowerCase(),
  ),
);

/**
 * IP address at which an Android emulator reaches the computer that it runs on. In a real network,
 * another computer may have this address.
 */
const EMULATOR_HOST_ADDRESS = /^http:\/\/10\.0\.[23]\.2(:\d+)?$/;

const LOOPBACK_IP = /^(127\.|::1$|::ffff:127\.)/;

/**
 * Returns whether an IP address belongs to this machine, so that the request was sent from here.
 */
export const isLoopbackAddress = (ip: string) => LOOPBACK_IP.test(ip);

/**
 * Returns whether a URL is the origin of a web page on this machine. The URL's host must be a name
 * of this machine, or `localIp`, the IP address at which the request arrived. URLs with a path or a
 * user name are rejected, because links in mails begin with the origin, and a mail program may read
 * `localhost\\@elsewhere` as another host.
 */
export const isOriginOnThisMachine = (url: string, localIp = '') => {
  const { origin, hostname: host = '' } = URL.parse(url) ?? {};
  const ip = localIp.replace('::ffff:', '');
  const isLocalHost = LOCAL_HOST_NAMES.has(host) || host === ip || host === `[${ip}]`;
  return isLocalHost && origin === url.toLowerCase();
};

const PREFLIGHT_HEADERS = {
  'access-control-allow-methods': 'GET, POST',
  'access-control-allow-headers':
    'Authorization, Content-Type, Organization, Request-Origin, os_version, Accept-Language, app_version, X-TimeZone',
  'access-control-max-age': '86400',
};

/**
 * Rejects requests from web pages of other hosts, which a developer may have open in the browser.
 * Pages on this machine may use any port, because the app's development server has a port of its
 * own.
 */
export const rejectForeignOrigins = (app: FastifyInstance) => {
  app.addHook('onRequest', async ({ headers: { host, origin }, socket }, reply) => {
    const serverUrl = `http://${host}`;
    const isAllowed = (url: string) =>
      isOriginOnThisMachine(url, socket.localAddress) ||
      (url === serverUrl && EMULATOR_HOST_ADDRESS.test(url));
    const foreignUrl = [serverUrl, origin].find((url) => url !== undefined && !isAllowed(url));
    if (foreignUrl !== undefined) {
      const error = new ApiError([`${foreignUrl} is not an address of this machine.`], 403);
      return reply.code(403).send(error.envelope());
    }
    reply.headers({
      // Browsers show a picture in the app's pages only if the response with the picture has this
      // header.
      'cross-origin-resource-policy': 'same-site',
      ...(origin && { 'access-control-allow-origin': origin, vary: 'Origin' }),
    });
  });
  app.options('/*', (_request, reply) => reply.headers(PREFLIGHT_HEADERS).code(204).send());
};

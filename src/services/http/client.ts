import axios from 'axios';
import { config } from '@/platform/config';
import { device } from '@/platform/device';
import { network } from '@/platform/network';
import { store } from '@/store/store';

/** The tokens of the current session, in memory only. */
export const AccessToken = { token: '', refreshToken: '' };

/** Returns whether the device has a connection. The server may still be unreachable. */
export const isOnline = () => network.isConnected().catch(() => false);

/**
 * Timeout for requests. Without a timeout, a broken connection would make the user wait forever.
 */
export const REQUEST_TIMEOUT_MS = 60_000;

/**
 * HTTP client for requests to the server. Ignores other addresses, so that the token is sent only
 * to the server.
 */
export const sharedHttpClient = axios.create({
  allowAbsoluteUrls: false,
  paramsSerializer: { indexes: null },
});

const originOf = (address: string) => (URL.canParse(address) ? new URL(address).origin : undefined);

/**
 * Returns whether an address belongs to the server. Files are downloaded without the access token.
 */
export const isServerUrl = (address = '') => {
  const origin = originOf(address);
  return !!origin && [config.API_URL, config.FILES_URL].map(originOf).includes(origin);
};

const currentToken = () => AccessToken.token || store.getState().user.token;

/**
 * Caches the time zone for a second. The first load makes hundreds of requests, and reading the
 * time zone from the device is slow.
 */
let cachedZone = { name: '', offset: 0, readAt: 0 };

function timeZone(): string {
  const now = new Date();
  const offset = now.getTimezoneOffset();
  const isRecent = Math.abs(now.getTime() - cachedZone.readAt) < 1000;
  if (!isRecent || offset !== cachedZone.offset)
    cachedZone = { name: device.timeZone, offset, readAt: now.getTime() };
  return cachedZone.name;
}

/** Returns the headers that all requests have in common. */
const getCommonHeaders = () => {
  const { language } = store.getState().user;
  return {
    Organization: config.ORGANIZATION_NAME,
    'Request-Origin': config.REQUEST_ORIGIN,
    os_version: device.os,
    ...(language && { 'Accept-Language': language.locale }),
    app_version: device.appVersion,
    'X-TimeZone': timeZone(),
  };
};

/**
 * Returns the address and headers for a file from the server that the platform downloads without
 * `sharedHttpClient`.
 */
export const serverFileRequest = (path: string, query: Record<string, string | number>) => ({
  address: `${config.API_URL}${path}?${Object.entries(query)
    .map(([key, value]) => `${key}=${encodeURIComponent(value)}`)
    .join('&')}`,
  headers: { ...getCommonHeaders(), Authorization: `Bearer ${currentToken()}` },
});

sharedHttpClient.interceptors.request.use((request) => {
  const token = currentToken();
  request.baseURL = config.API_URL;
  if (token) {
    // Keeps an existing header, because a request may belong to a session that has just ended.
    request.headers.set('Authorization', `Bearer ${token}`, false);
    // A form with files sets its own content type, which contains the boundary between its parts.
    if (!(request.data instanceof FormData))
      request.headers.set('Content-Type', 'application/json');
  }
  request.headers.set(getCommonHeaders());
  return request;
});

import axios from 'axios';
import { config } from '@/platform/config';
import { device } from '@/platform/device';
import { network } from '@/platform/network';
import { store } from '@/store/store';

/** The tokens of the running session, in memory only. */
export const AccessToken = { token: '', refreshToken: '' };

/** Whether the device has a connection; it does not ask the back end. */
export const isOnline = () => network.isConnected().catch(() => false);

/** Milliseconds after which an answer is given up: a dead line would keep people waiting for ever. */
export const REQUEST_TIMEOUT_MS = 60_000;

/** The token goes to the back end's own address only, whatever address a request names. */
export const sharedHttpClient = axios.create({
  allowAbsoluteUrls: false,
  paramsSerializer: { indexes: null },
});

const originOf = (address: string) => (URL.canParse(address) ? new URL(address).origin : undefined);

/** Whether a file comes from the back end. Such files are fetched without the token. */
export const isServerUrl = (address = '') => {
  const origin = originOf(address);
  return !!origin && [config.API_URL, config.FILES_URL].map(originOf).includes(origin);
};

const currentToken = () => AccessToken.token || store.getState().user.token;

/** A first load makes hundreds of requests, and asking the device takes as long as making one ready. */
let zone = { name: '', offset: 0, readAt: 0 };

function timeZone(): string {
  const now = new Date();
  const offset = now.getTimezoneOffset();
  const isRecent = Math.abs(now.getTime() - zone.readAt) < 1000;
  if (!isRecent || offset !== zone.offset)
    zone = { name: device.timeZone, offset, readAt: now.getTime() };
  return zone.name;
}

/** What every request says of this installation and its user's language. */
const introduction = () => {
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

/** For a file of the back end that the platform itself fetches. */
export const serverFileRequest = (path: string, query: Record<string, string | number>) => ({
  address: `${config.API_URL}${path}?${Object.entries(query)
    .map(([key, value]) => `${key}=${encodeURIComponent(value)}`)
    .join('&')}`,
  headers: { ...introduction(), Authorization: `Bearer ${currentToken()}` },
});

sharedHttpClient.interceptors.request.use((request) => {
  const token = currentToken();
  request.baseURL = config.API_URL;
  if (token) {
    // A request may speak for a session that has just ended.
    request.headers.set('Authorization', `Bearer ${token}`, false);
    // A form with files names its own type, with the mark that parts it.
    if (!(request.data instanceof FormData))
      request.headers.set('Content-Type', 'application/json');
  }
  request.headers.set(introduction());
  return request;
});

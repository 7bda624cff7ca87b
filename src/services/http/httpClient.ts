import axios from 'axios';
import { config } from '@/platform/config';
import { device } from '@/platform/device';
import { store } from '@/store/store';
import { AccessToken } from '../session/signInTokens';

/**
 * Time in milliseconds after which a request to the server fails. Without this limit, users would
 * wait forever if the connection breaks.
 */
export const REQUEST_TIMEOUT_MS = 60_000;

/**
 * HTTP client for all requests to the server. It can't send requests to other addresses, because
 * each request contains the user's access token.
 */
export const sharedHttpClient = axios.create({
  allowAbsoluteUrls: false,
  paramsSerializer: { indexes: null },
});

const originOf = (address: string) => (URL.canParse(address) ? new URL(address).origin : undefined);

/** Returns whether an address belongs to the app's server. */
export const isServerUrl = (address = '') => {
  const origin = originOf(address);
  return !!origin && [config.API_URL, config.FILES_URL].map(originOf).includes(origin);
};

const currentToken = () => AccessToken.token || store.getState().user.token;

/**
 * Reads the time zone from the device at most once a second, because this is slow and the first
 * download makes hundreds of requests.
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

/** Returns the HTTP headers that all requests to the server contain. */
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
 * Returns the address and the HTTP headers with which the phone or browser can download a file from
 * the server by itself.
 */
export const getDownloadAddressAndHeaders = (
  path: string,
  query: Record<string, string | number>,
) => ({
  address: `${config.API_URL}${path}?${Object.entries(query)
    .map(([key, value]) => `${key}=${encodeURIComponent(value)}`)
    .join('&')}`,
  headers: { ...getCommonHeaders(), Authorization: `Bearer ${currentToken()}` },
});

sharedHttpClient.interceptors.request.use((request) => {
  const token = currentToken();
  request.baseURL = config.API_URL;
  if (token) {
    // `false` keeps an access token that the caller has already put into the request. The request
    // may belong to a user who has just signed out.
    request.headers.set('Authorization', `Bearer ${token}`, false);
    // For uploads of files, the HTTP client itself must set the content type, because this header
    // also tells the server how the parts of the upload are separated.
    if (!(request.data instanceof FormData))
      request.headers.set('Content-Type', 'application/json');
  }
  request.headers.set(getCommonHeaders());
  return request;
});

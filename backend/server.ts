import { rmSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import compress from '@fastify/compress';
import fastify from 'fastify';
import { type BackendControls, serveControlApiForTests } from './controlApiForTests';
import { type DemoDataKind, resetDemoPasswords, resetStore } from './demo/resetStore';
import { servePlaceSearch } from './fakeServices/placeSearch';
import { PushService } from './fakeServices/pushService';
import type { SentMail } from './fakeServices/sentMails';
import { FaultInjector } from './http/faultInjection';
import { createRequestHandler } from './http/handleRequest';
import { rejectForeignOrigins } from './http/originCheck';
import { disableBodyParsing } from './http/requestBody';
import { RequestLog } from './http/requestLog';
import { servePagesForPhones, serveWebApp } from './http/serveWebApp';
import { JobsAfterResponse } from './reports/jobsAfterResponse';
import { Accounts } from './store/accounts';
import { LoginThrottle } from './store/loginThrottle';
import { Store } from './store/store';
import { serveStoredFiles } from './store/storedFiles';
import { serveAppLinkFiles } from './webPages/appLinkFiles';
import { serveConfirmationPage } from './webPages/emailConfirmationPage';
import { serveTutorialPages } from './webPages/tutorialPages';

export interface BackendOptions {
  /** Port of the server. If the port is 0, the operating system chooses a free one. */
  port?: number;
  host?: string;
  /**
   * Path of the SQLite database file. If the path is missing, the data is only in memory and lost
   * when the server stops.
   */
  file?: string;
  /** Demo data that the server creates if the database is new or empty. */
  ranch?: DemoDataKind;
  /** True if the server deletes the database file when it starts. */
  fresh?: boolean;
  /**
   * True if the server also serves the development API under `/dev`, for requests from this machine
   * only.
   */
  development?: boolean;
  tokenLifetimeMs?: number;
  /** Password of all users of the demo ranch. The server sets this password again at each start. */
  demoPassword?: string;
  /**
   * Folder that contains the built browser version of the app. Without it, the server only serves the
   * API and the pages that phones open, such as the privacy policy.
   */
  webRoot?: string;
}

export interface Backend extends BackendControls {
  url: string;
  /** URL of the server's API. The app needs this URL in its setting `API_URL`. */
  apiUrl: string;
  /** Makes all existing access tokens expire, so that tests can check how the app renews them. */
  expireTokens(): void;
  close(): Promise<void>;
}

/**
 * Suffixes of the three files that SQLite creates for a database: the database itself and two files
 * for the write-ahead log.
 */
const DATABASE_FILE_SUFFIXES = ['', '-wal', '-shm'];

export const startBackend = async ({
  port = 0,
  host = '127.0.0.1',
  file,
  ranch = 'demo',
  fresh = false,
  development = true,
  tokenLifetimeMs,
  demoPassword = 'demo-ranch-1',
  webRoot,
}: BackendOptions = {}): Promise<Backend> => {
  if (file && fresh)
    for (const suffix of DATABASE_FILE_SUFFIXES) rmSync(file + suffix, { force: true });
  const store = new Store(file);
  const accounts = new Accounts(store, tokenLifetimeMs);
  const sentMails: SentMail[] = [];
  const pushService = new PushService();
  const backgroundJobs = new JobsAfterResponse();
  const requestLog = new RequestLog();
  const faultInjector = new FaultInjector();
  const services = {
    store,
    accounts,
    loginThrottle: new LoginThrottle(),
    sentMails,
    pushService,
    backgroundJobs,
  };

  const backend: Backend = {
    url: '',
    apiUrl: '',
    requests: (after) => requestLog.since(after),
    faults: (list) => faultInjector.replace(list),
    reset: (size) => {
      sentMails.length = 0;
      resetStore(store, accounts, size, demoPassword);
    },
    mails: () => [...sentMails],
    push: ({ email, ...push }) => {
      const login = accounts.findLogin(email);
      const deviceIds = login ? accounts.deviceIds(login) : [];
      pushService.send(deviceIds, push);
      return deviceIds.length;
    },
    expireTokens: () => accounts.expireAccessTokens(),
    close: async () => {
      pushService.close();
      await app.close();
      await backgroundJobs.finish();
      store.close();
    },
  };

  if (store.isEmpty) backend.reset(ranch);
  else resetDemoPasswords(store, accounts, demoPassword);

  const app = fastify({ forceCloseConnections: true });
  // The compression plugin is registered before the routes, because it only compresses the
  // responses of routes that are registered after it.
  await app.register(compress);
  disableBodyParsing(app);
  rejectForeignOrigins(app);
  serveStoredFiles(app, store);
  serveConfirmationPage(app, services);
  serveAppLinkFiles(app);
  servePlaceSearch(app);
  serveTutorialPages(app);
  app.route({
    method: ['GET', 'POST'],
    url: '/api/*',
    handler: createRequestHandler(services, requestLog, faultInjector),
  });
  if (development) serveControlApiForTests(app, backend, pushService);
  if (webRoot) serveWebApp(app, webRoot);
  else servePagesForPhones(app);

  try {
    await app.listen({ port, host });
  } catch (error) {
    store.close();
    throw error;
  }
  const { port: actualPort } = app.server.address() as AddressInfo;
  backend.url = `http://${host === '0.0.0.0' ? 'localhost' : host}:${actualPort}`;
  backend.apiUrl = `${backend.url}/api`;
  return backend;
};

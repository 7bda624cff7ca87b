import { rmSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import compress from '@fastify/compress';
import fastify from 'fastify';
import { type RanchContent, resetDemoPasswords, resetStore } from './demo/resetStore';
import { type BackendControls, serveDevelopmentApi } from './developmentApi';
import { servePlaceSearch } from './fakeServices/placeSearch';
import { PushService } from './fakeServices/pushService';
import type { SentMail } from './fakeServices/sentMails';
import { FaultInjector } from './http/faultInjection';
import { createRequestHandler } from './http/handleRequest';
import { rejectForeignOrigins } from './http/originCheck';
import { disableBodyParsing } from './http/requestBody';
import { RequestLog } from './http/requestLog';
import { serveWebApp } from './http/serveWebApp';
import { BackgroundJobs } from './reports/backgroundJobs';
import { Accounts } from './store/accounts';
import { LoginThrottle } from './store/loginThrottle';
import { Store } from './store/store';
import { serveStoredFiles } from './store/storedFiles';
import { serveAppLinkFiles } from './webPages/appLinkFiles';
import { serveConfirmationPage } from './webPages/emailConfirmationPage';
import { serveTutorialPages } from './webPages/tutorialPages';

export interface BackendOptions {
  /** 0 takes any free one. */
  port?: number;
  host?: string;
  /** Where the data stay between runs; in memory only, if absent. */
  file?: string;
  /** What an empty data file starts with. */
  ranch?: RanchContent;
  /** Throws away what the data file holds. */
  fresh?: boolean;
  /** Opens /dev to this machine. */
  development?: boolean;
  tokenLifetimeMs?: number;
  /** What the people of the demo ranch sign in with, whatever it was before. */
  demoPassword?: string;
  /** Folder of the built browser application. */
  webRoot?: string;
}

export interface Backend extends BackendControls {
  url: string;
  /** What the application's `API_URL` has to be. */
  apiUrl: string;
  /** Lets every access token given out so far expire. */
  expireTokens(): void;
  close(): Promise<void>;
}

/** Files that SQLite keeps beside a database. */
const BESIDE = ['', '-wal', '-shm'];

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
  if (file && fresh) for (const end of BESIDE) rmSync(file + end, { force: true });
  const store = new Store(file);
  const accounts = new Accounts(store, tokenLifetimeMs);
  const mails: SentMail[] = [];
  const pushes = new PushService();
  const jobs = new BackgroundJobs();
  const journal = new RequestLog();
  const faults = new FaultInjector();
  const services = { store, accounts, guesses: new LoginThrottle(), mails, pushes, jobs };

  const backend: Backend = {
    url: '',
    apiUrl: '',
    requests: (after) => journal.since(after),
    faults: (list) => faults.replace(list),
    reset: (size) => {
      mails.length = 0;
      resetStore(store, accounts, size, demoPassword);
    },
    mails: () => [...mails],
    push: ({ email, ...push }) => {
      const login = accounts.findLogin(email);
      const deviceIds = login ? accounts.deviceIds(login) : [];
      pushes.send(deviceIds, push);
      return deviceIds.length;
    },
    expireTokens: () => accounts.expireAccessTokens(),
    close: async () => {
      pushes.close();
      await app.close();
      await jobs.finish();
      store.close();
    },
  };

  if (store.isEmpty) backend.reset(ranch);
  else resetDemoPasswords(store, accounts, demoPassword);

  const app = fastify({ forceCloseConnections: true });
  // Only routes that are made later are compressed.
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
    handler: createRequestHandler(services, journal, faults),
  });
  if (development) serveDevelopmentApi(app, backend, pushes);
  if (webRoot) serveWebApp(app, webRoot);

  try {
    await app.listen({ port, host });
  } catch (error) {
    store.close();
    throw error;
  }
  const { port: taken } = app.server.address() as AddressInfo;
  backend.url = `http://${host === '0.0.0.0' ? 'localhost' : host}:${taken}`;
  backend.apiUrl = `${backend.url}/api`;
  return backend;
};

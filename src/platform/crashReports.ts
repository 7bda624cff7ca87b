import { crashReportOptions, isCrashReportingEnabled } from './crashReportOptions';
import { device } from './device';

/** Reports unexpected errors to the developers. Only released builds send reports. */
export interface CrashReports {
  /** Starts to report uncaught errors. */
  start(): void;
  record(error: unknown): void;
}

/**
 * Delay before the crash report library is loaded, so that it does not slow down the first screen.
 */
const LOAD_DELAY_MS = 10_000;

async function loadLibrary() {
  const library = await import('@sentry/browser');
  library.init({
    ...crashReportOptions,
    release: device.appVersion,
    // Stores reports while there is no connection and sends them later.
    transport: (options) =>
      library.makeBrowserOfflineTransport()({ ...options, flushAtStartup: true }),
    // `start` reports uncaught errors itself, because it listens before the library is loaded.
    defaultIntegrations: [library.linkedErrorsIntegration(), library.dedupeIntegration()],
  });
  return library;
}

let loading: ReturnType<typeof loadLibrary> | undefined;

async function getLibrary() {
  loading ??= loadLibrary();
  try {
    return await loading;
  } catch (error) {
    // Loading can fail without a connection. The next report tries again.
    loading = undefined;
    throw error;
  }
}

const record = (error: unknown) => {
  if (!isCrashReportingEnabled) return;
  getLibrary().then(({ captureException }) => captureException(error), console.warn);
};

export const crashReports: CrashReports = {
  start() {
    if (!isCrashReportingEnabled) return;
    // Errors of the browser itself, such as a script that can't be loaded, have no error object.
    window.addEventListener('error', ({ error }) => error && record(error));
    window.addEventListener('unhandledrejection', ({ reason }) => record(reason));
    setTimeout(() => getLibrary().catch(console.warn), LOAD_DELAY_MS);
  },
  record,
};

import { crashReportOptions, isCrashReportingEnabled } from './crashReportOptions';
import { device } from './device';

/** Reports unexpected failures to the developers, from released builds only. */
export interface CrashReports {
  /** Starts to report uncaught failures. */
  start(): void;
  record(error: unknown): void;
}

/** The first screen is shown by then, also over a slow connection. */
const FIRST_SCREEN_MS = 10_000;

async function load() {
  const library = await import('@sentry/browser');
  library.init({
    ...crashReportOptions,
    release: device.appVersion,
    // Keeps reports while there is no connection.
    transport: (options) =>
      library.makeBrowserOfflineTransport()({ ...options, flushAtStartup: true }),
    // Uncaught failures are reported by `start`, which listens before the library is loaded.
    defaultIntegrations: [library.linkedErrorsIntegration(), library.dedupeIntegration()],
  });
  return library;
}

let loading: ReturnType<typeof load> | undefined;

async function library() {
  loading ??= load();
  try {
    return await loading;
  } catch (failure) {
    // There was no connection: the next report tries again.
    loading = undefined;
    throw failure;
  }
}

const record = (error: unknown) => {
  if (!isCrashReportingEnabled) return;
  library().then(({ captureException }) => captureException(error), console.warn);
};

export const crashReports: CrashReports = {
  start() {
    if (!isCrashReportingEnabled) return;
    // Errors of the browser itself, such as a failed script, come without an error object.
    window.addEventListener('error', ({ error }) => error && record(error));
    window.addEventListener('unhandledrejection', ({ reason }) => record(reason));
    setTimeout(() => library().catch(console.warn), FIRST_SCREEN_MS);
  },
  record,
};

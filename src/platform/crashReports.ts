import { crashReportOptions, isCrashReportingEnabled } from './crashReportOptions';
import { device } from './device';

/** Reports unexpected errors to the developers. Only released builds send reports. */
export interface CrashReports {
  /** Starts to report errors that no other code handles. */
  start(): void;
  record(error: unknown): void;
}

/**
 * Time in milliseconds between the start of the app and loading the crash report library, so that
 * the first screen appears sooner.
 */
const LOAD_DELAY_MS = 10_000;

async function loadLibrary() {
  const library = await import('@sentry/browser');
  library.init({
    ...crashReportOptions,
    release: device.appVersion,
    // Stores crash reports while the device has no connection and sends them later.
    transport: (options) =>
      library.makeBrowserOfflineTransport()({ ...options, flushAtStartup: true }),
    // Switches off the library's own listeners for errors. The app has listeners that start
    // earlier, before the library is loaded.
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
    // The crash report library can't be loaded without a connection. The app tries again when the
    // next error occurs.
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
    // Some errors come from the browser itself, for example if a script can't be loaded. They have
    // a message but no error object.
    window.addEventListener('error', ({ error }) => error && record(error));
    window.addEventListener('unhandledrejection', ({ reason }) => record(reason));
    setTimeout(() => getLibrary().catch(console.warn), LOAD_DELAY_MS);
  },
  record,
};

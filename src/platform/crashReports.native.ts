import { crashReportOptions, isCrashReportingEnabled } from './crashReportOptions';
import type { CrashReports } from './crashReports';

type Library = typeof import('@sentry/react-native');

let library: Library | undefined;

export const crashReports: CrashReports = {
  start() {
    if (!isCrashReportingEnabled) return;
    library = require('@sentry/react-native') as Library;
    library.init(crashReportOptions);
  },
  record: (error) => void library?.captureException(error),
};

import { isReporting, reportOptions } from './crashReport';
import type { CrashReports } from './crashReports';

type Library = typeof import('@sentry/react-native');

let library: Library | undefined;

export const crashReports: CrashReports = {
  start() {
    if (!isReporting) return;
    library = require('@sentry/react-native') as Library;
    library.init(reportOptions);
  },
  record: (error) => void library?.captureException(error),
};

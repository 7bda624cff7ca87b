import type { CrashReports } from '../../src/platform/crashReports';

export const recordedErrors: unknown[] = [];

export const crashReports: CrashReports = {
  start() {},
  record: (error) => void recordedErrors.push(error),
};

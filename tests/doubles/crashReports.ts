import type { CrashReports } from '../../src/platform/crashReports';

export const recorded: unknown[] = [];

export const crashReports: CrashReports = {
  start() {},
  record: (error) => void recorded.push(error),
};

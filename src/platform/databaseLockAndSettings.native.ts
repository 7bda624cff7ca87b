import type { DatabaseLockAndSettings } from './databaseLockAndSettings';

export const databaseLockAndSettings: DatabaseLockAndSettings = {
  openExclusively: (open) => open(),
  pragmas: ['journal_mode = WAL'],
};

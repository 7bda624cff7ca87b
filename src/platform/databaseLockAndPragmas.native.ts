import type { DatabaseLockAndPragmas } from './databaseLockAndPragmas';

export const databaseLockAndPragmas: DatabaseLockAndPragmas = {
  openExclusively: (open) => open(),
  pragmas: ['journal_mode = WAL'],
};

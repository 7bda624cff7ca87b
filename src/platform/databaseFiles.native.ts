import type { DatabaseFiles } from './databaseFiles';

export const databaseFiles: DatabaseFiles = {
  openExclusively: (open) => open(),
  pragmas: ['journal_mode = WAL'],
};

import type { DatabaseFiles } from './databaseFiles';

export const databaseFiles: DatabaseFiles = {
  claimed: (open) => open(),
  settings: ['journal_mode = WAL'],
};

import type { DatabaseFiles } from './databaseFiles';

export const databaseFiles: DatabaseFiles = {
  claim: async () => {},
  settings: ['journal_mode = WAL'],
};

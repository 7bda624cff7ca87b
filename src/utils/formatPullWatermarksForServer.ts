import { parseDateValue } from './parseDates';

/**
 * Converts the times at which database tables were last downloaded to the format that the server
 * expects. Leaves out tables that were never downloaded.
 */
export const convertDates = <Row extends { tableName: string; lastSyncedAt?: string | null }>(
  rows: readonly Row[],
) =>
  rows
    .filter(({ tableName, lastSyncedAt }) => lastSyncedAt && tableName !== 'entityType')
    .map((row) =>
      row.lastSyncedAt?.includes('GMT')
        ? { ...row, lastSyncedAt: parseDateValue(row.lastSyncedAt).toISOString() }
        : { ...row },
    );

import type { SQL } from 'drizzle-orm';
import { createTableManager, type SyncedTable } from '@/database/tableManager';

/**
 * Like `createTableManager`, for pastures and groups, whose names are copied to the database rows of
 * their animals. `updateCopies` runs after each pull, so a new name appears on the animals without
 * pulling these again.
 */
export function createTableManagerWithNameCopies<Table extends SyncedTable>(
  table: Table,
  updateCopies: SQL,
) {
  const manager = createTableManager(table);
  const storePulled: typeof manager.storePulled = async (writer, records) => {
    await manager.storePulled(writer, records);
    if (records.length > 0) await writer.run(updateCopies);
  };
  return { ...manager, storePulled };
}

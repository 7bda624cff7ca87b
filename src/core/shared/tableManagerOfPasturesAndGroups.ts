import type { SQL } from 'drizzle-orm';
import { createTableManager, type SyncedTable } from '@/database/createTableManager';

/**
 * Creates a table manager for pastures or groups, whose names are copied to the database rows of
 * their animals. After each pull, the SQL `updateCopies` copies changed names to the animals, so
 * the animals need not be pulled again.
 */
export function createNameCopyingTableManager<Table extends SyncedTable>(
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

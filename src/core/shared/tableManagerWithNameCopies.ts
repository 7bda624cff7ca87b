import type { SQL } from 'drizzle-orm';
import { type SyncedTable, tableManager } from '@/database/tableManager';

/** Animals bear the names of their places, and nobody need speak of them when one gets a new name. */
export function tableManagerWithNameCopies<Table extends SyncedTable>(
  table: Table,
  nameOnAnimals: SQL,
) {
  const manager = tableManager(table);
  const storePulled: typeof manager.storePulled = async (writer, records) => {
    await manager.storePulled(writer, records);
    if (records.length > 0) await writer.run(nameOnAnimals);
  };
  return { ...manager, storePulled };
}

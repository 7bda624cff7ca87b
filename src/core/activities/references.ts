import type { SyncedTable, tableManager } from '@/database/tableManager';

/** The server id of a row that the back end has not accepted yet. */
export const WAITING = 0;

/** What the back end calls these rows; a row that is gone has no entry. */
export async function serverIds<Table extends SyncedTable>(
  manager: ReturnType<typeof tableManager<Table>>,
  localIds: string[],
): Promise<Map<string, number>> {
  const rows = await manager.byLocalIds(localIds);
  return new Map(rows.map((row) => [row.id as string, row.sv_id as number]));
}

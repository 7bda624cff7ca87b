import type { Writer } from '@/database/database';
import type { Patch, tableManager } from '@/database/tableManager';
import type { animal } from '@/database/tables/register';
import type { ActivityTable, AnyActivity, Definition } from './definition';

interface Effect {
  /** The save that it belongs to. */
  batch: string;
  patch: Patch<typeof animal>;
  opens?: true;
}

/** What the rows that wait to be sent change on their animals. */
export const unsentEffects =
  <Table extends ActivityTable, Saved extends AnyActivity, Own>(
    { effect, opens }: Definition<Table, Saved, Own>,
    manager: ReturnType<typeof tableManager<Table>>,
  ) =>
  async (writer: Writer): Promise<Effect[]> => {
    if (!effect) return [];
    const rows = await manager.waiting(writer);
    return rows.map((row) => ({
      batch: row.activityBatch as string,
      opens,
      patch: { id: row.animalLocalId as string, ...effect(row) },
    }));
  };

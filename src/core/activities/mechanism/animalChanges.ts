import { endOfDay } from 'date-fns/endOfDay';
import { startOfDay } from 'date-fns/startOfDay';
import { eq, getTableName, inArray, sql } from 'drizzle-orm';
import { BREEDING_STATUS_OPEN, statusIds } from '@/constants/serverIds';
import { and } from '@/database/conditions';
import type { Writer } from '@/database/database';
import type { NewRow, Patch, Row } from '@/database/tableManager';
import { animal } from '@/database/tables/ranch';
import { groupBy } from '@/utils/groupBy';
import { AnimalManager } from '../../animals/tableManager';
import { noPastureAndGroups } from '../kinds/noPastureAndGroups';
import type { ActivityTable, AnyActivity, KindDefinition } from './kindDefinition';

/** What an activity changes on one animal. */
export interface AnimalChange {
  /** The save that it belongs to. */
  batch: string;
  /** When it was done, and to whom, by the back end's number. */
  done: number;
  animalId: number;
  patch: Patch<typeof animal>;
  opens?: true;
}

/** The columns of an animal that each kind decides, by the name of the kind's table. */
const decided = new Map<string, string[]>();

/** How to tell what a row of this kind changes; nothing for kinds that change no animal. */
export function createAnimalChangeMapper<
  Table extends ActivityTable,
  Saved extends AnyActivity,
  Own,
>({ table, changesOnAnimal: effect, setsOpenStatus: opens }: KindDefinition<Table, Saved, Own>) {
  if (!effect) return undefined;
  decided.set(getTableName(table), Object.keys(effect({} as Row<Table>)));
  return (row: Row<Table>): AnimalChange => ({
    batch: row.activityBatch as string,
    done: row.movementDate as number,
    animalId: row.animalId as number,
    patch: { id: row.animalLocalId as string, ...effect(row) },
    opens,
  });
}

/** The effects of which the same animal had something done on a later day, each with that kind. */
const doneLater = (table: string) =>
  `SELECT DISTINCT place, '${table}' FROM late JOIN "${table}" AS done
   ON done.animalId = number AND done.movementDate > evening
     AND (number <> 0 OR done.animalLocalId = late.id)`;

/**
 * What is entered late leaves alone what was decided on a later day, as the back end does. Within one
 * day the last entry counts.
 */
async function stillTrue(
  writer: Writer,
  effects: AnimalChange[],
): Promise<AnimalChange['patch'][]> {
  const patches = effects.map(({ patch }) => patch);
  const today = startOfDay(new Date()).getTime();
  const late = effects.flatMap(({ done, animalId, patch }, place) =>
    done && done < today ? [[place, animalId, patch.id, endOfDay(done).getTime()]] : [],
  );
  if (late.length === 0) return patches;
  const found = await writer.rows(
    `WITH late AS MATERIALIZED (
       SELECT value ->> 0 AS place, value ->> 1 AS number, value ->> 2 AS id, value ->> 3 AS evening
       FROM json_each(?)
     ) ${[...decided.keys()].map(doneLater).join(' UNION ALL ')}`,
    [JSON.stringify(late)],
  );
  for (const [place, table] of found as [number, string][]) {
    const columns = decided.get(table) ?? [];
    const left = Object.entries(patches[place] ?? {}).filter(([name]) => !columns.includes(name));
    patches[place] = Object.fromEntries(left) as AnimalChange['patch'];
  }
  return patches;
}

const columnsOf = (patch: object) => Object.keys(patch).join();

/** Lets activities take effect, in the order in which they were saved. */
export async function applyAnimalChanges(
  writer: Writer,
  effects: AnimalChange[],
  besides: NewRow<typeof animal> = {},
): Promise<void> {
  const byAnimal = new Map<string, Patch<typeof animal>>();
  for (const patch of await stillTrue(writer, effects)) {
    const earlier = byAnimal.get(patch.id);
    if (earlier) Object.assign(earlier, patch);
    else byAnimal.set(patch.id, Object.assign(patch, besides));
  }
  for (const [columns, alike] of groupBy([...byAnimal.values()], columnsOf)) {
    if (columns !== 'id') await AnimalManager.updateEach(writer, alike);
  }
  const among = (some: AnimalChange[]) =>
    sql`${animal.id} IN (SELECT value FROM json_each(${JSON.stringify(some.map(({ patch }) => patch.id))}))`;
  // Who was moved may have been sold, here or by others.
  const moved = effects.filter(({ patch }) => 'pastureId' in patch || 'cattleGroupId' in patch);
  if (moved.length > 0) {
    const sold = inArray(animal.animalStatusId, [statusIds.Dead, statusIds.Sold]);
    await AnimalManager.updateWhere(writer, and(sold, among(moved)), noPastureAndGroups);
  }
  const opened = effects.filter(({ opens }) => opens);
  if (opened.length > 0) {
    await AnimalManager.updateWhere(writer, and(eq(animal.breedStatusId, 0), among(opened)), {
      breedStatusId: BREEDING_STATUS_OPEN.id,
      breedStatusName: BREEDING_STATUS_OPEN.name,
    });
  }
}

import { eq, getTableName } from 'drizzle-orm';
import type { Activity, Animal, LatestActivity } from '@/store/rows';
import { getAllAnimalsId } from '../animals/findAnimals';
import { PastureManager } from '../pastures/tableManager';
import { syncedKinds } from './syncedKinds';

type AnimalWork = Extract<Activity, { animalId: unknown }>;
type PastureWork = Exclude<Activity, AnimalWork>;

/** A row of an activity with what is shown of its animal, or of its pasture. */
export type ActivityDetail =
  | (AnimalWork & Pick<Animal, 'visualId' | 'colorCode' | 'colorId'>)
  | (PastureWork & { pastureName: string | null });

async function withAnimals(rows: AnimalWork[]): Promise<ActivityDetail[]> {
  const animals = await getAllAnimalsId(
    rows.map(({ animalId, animalLocalId }) => ({
      animalId: animalId ?? 0,
      animalLocalId: animalLocalId ?? '',
    })),
  );
  return rows.flatMap((row, at) => {
    const animal = animals[at];
    if (!animal) return [];
    const { visualId, colorCode, colorId } = animal;
    return { ...row, visualId, colorCode, colorId };
  });
}

async function withPastures(rows: PastureWork[]): Promise<ActivityDetail[]> {
  const known = await PastureManager.byServerIds(rows.map(({ pastureId }) => pastureId));
  const names = new Map(known.map(({ sv_id, name }) => [sv_id, name]));
  return rows.flatMap((row) => {
    const pastureName = names.get(row.pastureId);
    return pastureName === undefined ? [] : { ...row, pastureName };
  });
}

/** Everything that a batch was done to; what is no longer in the register is left out. */
export async function getActivityDetail(latest: LatestActivity): Promise<ActivityDetail[]> {
  const manager = syncedKinds
    .map((kind) => kind.manager)
    .find(({ table }) => getTableName(table) === latest.TableName);
  if (!manager) return [];
  const { activityBatchId, activityBatch } = manager.table;
  const rows: Activity[] = await manager.where(
    latest.batchId ? eq(activityBatchId, latest.batchId) : eq(activityBatch, latest.activityBatch),
  );
  return 'animalId' in manager.table
    ? withAnimals(rows as AnimalWork[])
    : withPastures(rows as PastureWork[]);
}

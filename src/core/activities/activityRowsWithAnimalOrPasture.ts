import { eq, getTableName } from 'drizzle-orm';
import type { Activity, Animal, LatestActivity } from '@/store/recordTypes';
import { getAllAnimalsId } from '../animals/findAnimals';
import { PastureManager } from '../pastures/tableManager';
import { syncedActivityKinds } from './syncedActivityKinds';

type AnimalActivity = Extract<Activity, { animalId: unknown }>;
type PastureActivity = Exclude<Activity, AnimalActivity>;

/** A database row of an activity, with the ear tag of its animal or the name of its pasture. */
export type DetailedActivityRow =
  | (AnimalActivity & Pick<Animal, 'visualId' | 'colorCode' | 'colorId'>)
  | (PastureActivity & { pastureName: string | null });

async function withAnimals(rows: AnimalActivity[]): Promise<DetailedActivityRow[]> {
  const animals = await getAllAnimalsId(
    rows.map(({ animalId, animalLocalId }) => ({
      animalId: animalId ?? 0,
      animalLocalId: animalLocalId ?? '',
    })),
  );
  return rows.flatMap((row, index) => {
    const animal = animals[index];
    if (!animal) return [];
    const { visualId, colorCode, colorId } = animal;
    return { ...row, visualId, colorCode, colorId };
  });
}

async function withPastures(rows: PastureActivity[]): Promise<DetailedActivityRow[]> {
  const pastures = await PastureManager.byServerIds(rows.map(({ pastureId }) => pastureId));
  const names = new Map(pastures.map(({ sv_id, name }) => [sv_id, name]));
  return rows.flatMap((row) => {
    const pastureName = names.get(row.pastureId);
    return pastureName === undefined ? [] : { ...row, pastureName };
  });
}

/**
 * Returns the database rows of an activity with their animals or pastures. Skips rows whose animal
 * or pasture is missing.
 */
export async function getActivityDetail(latest: LatestActivity): Promise<DetailedActivityRow[]> {
  const manager = syncedActivityKinds
    .map((kind) => kind.manager)
    .find(({ table }) => getTableName(table) === latest.TableName);
  if (!manager) return [];
  const { activityBatchId, activityBatch } = manager.table;
  const rows: Activity[] = await manager.where(
    latest.batchId ? eq(activityBatchId, latest.batchId) : eq(activityBatch, latest.activityBatch),
  );
  return 'animalId' in manager.table
    ? withAnimals(rows as AnimalActivity[])
    : withPastures(rows as PastureActivity[]);
}

import { max, sql } from 'drizzle-orm';
import { ACTIVITY_ID } from '@/constants/activities';
import { database, type Writer } from '@/database/database';
import type { NewRow, Row, tableManager } from '@/database/tableManager';
import { animal } from '@/database/tables/ranch';
import { withCurrentIds } from '../../animals/withCurrentIds';
import { addFinanceRecord } from '../../finance/addFinanceRecord';
import { NO_SERVER_ID } from '../../shared/serverIds';
import { removeAnimalsFromTasks } from '../../tasks/taskLinks';
import { BatchManager } from '../batches';
import { type AnimalChange, applyAnimalChanges } from './animalChanges';
import { toTimestamp } from './dateConversion';
import type { ActivityTable, AnimalReference, AnyActivity, KindDefinition } from './kindDefinition';

/** The latest change that the phone knows of these animals. */
async function latestChange(writer: Writer, animals: AnimalReference[]): Promise<number> {
  const ids = JSON.stringify(animals.map(({ animalLocalId }) => animalLocalId));
  const [known] = await writer
    .select({ time: max(animal.updated_at) })
    .from(animal)
    .where(sql`${animal.id} IN (SELECT value FROM json_each(${ids}))`);
  return known?.time ?? 0;
}

/** Stores a batch, its rows, its money and what they change on the animals: all or nothing. */
export function recordActivities<Table extends ActivityTable, Saved extends AnyActivity, Own>(
  kind: KindDefinition<Table, Saved, Own>,
  manager: ReturnType<typeof tableManager<Table>>,
  effect: ((row: Row<Table>) => AnimalChange) | undefined,
) {
  /** One for each animal or pasture. */
  const ownRows = async (writer: Writer, activity: Saved): Promise<object[]> =>
    'animals' in activity
      ? (await withCurrentIds(writer, activity.animals)).map((animal) => ({
          animalId: animal.id,
          animalLocalId: animal.animalLocalId,
          animalVisualId: animal.visualId,
          ...kind.row(activity, animal as never),
        }))
      : activity.pastures.map((pastureId) => ({
          pastureId,
          ...kind.row(activity, undefined as never),
        }));

  return (activity: Saved): Promise<Row<Table>[]> =>
    database.write(async (writer) => {
      const known = 'animals' in activity ? await latestChange(writer, activity.animals) : 0;
      // Otherwise a correction would count as older than the value that it corrects.
      const isClockBehind = known > Date.now();
      const now = isClockBehind ? known + 1 : Date.now();
      const common = {
        activityTypeId: activity.activityTypeId ?? ACTIVITY_ID[kind.name],
        activityDate: toTimestamp(activity.activityDate),
        notes: activity.notes,
      };
      const own = await ownRows(writer, activity);
      if (own.length === 0) throw new Error('An activity needs an animal or a pasture');
      const [batch] = await BatchManager.insert(writer, [
        { ...common, userId: activity.userId, created_at: now, updated_at: now },
      ]);
      const rows = await manager.insert(
        writer,
        own.map((row) => ({
          ...common,
          sv_id: NO_SERVER_ID,
          activityBatchId: NO_SERVER_ID,
          activityBatch: batch?.id,
          activityType: activity.activityType,
          activityCreatedOn: isClockBehind ? now : toTimestamp(activity.activityCreatedOn),
          ...row,
        })) as NewRow<Table>[],
      );
      if (effect) await applyAnimalChanges(writer, rows.map(effect), { updated_at: now });
      await kind.alsoStore?.(writer, activity, rows);
      if (activity.money) await addFinanceRecord(writer, activity.money);
      if (kind.removesAnimals)
        await removeAnimalsFromTasks(
          writer,
          rows.map((row) => row.animalId as number),
        );
      return rows;
    });
}

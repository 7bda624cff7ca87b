import { ACTIVITY_TYPE_ID } from '@/constants/activityKinds';
import type { createTableManager, NewRow, Row } from '@/database/createTableManager';
import { database } from '@/database/database';
import { getAnimalsWithCurrentIds } from '../../animals/findAnimals';
import { addFinanceRecord } from '../../finance/financeRecords';
import { NO_SERVER_ID } from '../../shared/serverIds';
import { removeAnimalsFromTasks } from '../../tasks/taskLinks';
import { BatchManager } from '../activityBatches';
import type {
  ActivityKindDefinition,
  ActivityTable,
  AnimalReference,
  AnyActivity,
} from './activityKindDefinition';
import { type AnimalChange, applyAnimalChanges } from './animalChanges';
import { toMillisecondsOrZero } from './dateConversion';

/**
 * Returns a function that records an activity: it stores the activity, its finance record and the
 * changes of its animals in one transaction.
 */
export function createActivitySaver<Table extends ActivityTable, Saved extends AnyActivity, Own>(
  kind: ActivityKindDefinition<Table, Saved, Own>,
  manager: ReturnType<typeof createTableManager<Table>>,
  toAnimalChange: ((row: Row<Table>) => AnimalChange) | undefined,
) {
  /**
   * Returns one row for each animal or pasture of the activity, with the columns whose values can
   * differ between these rows.
   */
  const createRows = (activity: Saved, animals: AnimalReference[]): object[] =>
    'animals' in activity
      ? animals.map((animal) => ({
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
      const { animals, latestChange } = await getAnimalsWithCurrentIds(
        writer,
        'animals' in activity ? activity.animals : [],
      );
      // If the device's clock is slow, the latest change of the animals can seem to be in the
      // future. The new activity then gets a time just after this change, so that it counts as the
      // newest change.
      const isClockBehind = latestChange > Date.now();
      const now = isClockBehind ? latestChange + 1 : Date.now();
      const common = {
        activityTypeId: activity.activityTypeId ?? ACTIVITY_TYPE_ID[kind.name],
        activityDate: toMillisecondsOrZero(activity.activityDate),
        notes: activity.notes,
      };
      const ownColumns = createRows(activity, animals);
      if (ownColumns.length === 0) throw new Error('An activity needs an animal or a pasture');
      const [batch] = await BatchManager.insert(writer, [
        { ...common, userId: activity.userId, created_at: now, updated_at: now },
      ]);
      const rows = await manager.insert(
        writer,
        ownColumns.map((row) => ({
          ...common,
          sv_id: NO_SERVER_ID,
          activityBatchId: NO_SERVER_ID,
          activityBatch: batch?.id,
          activityType: activity.activityType,
          activityCreatedOn: isClockBehind ? now : toMillisecondsOrZero(activity.activityCreatedOn),
          ...row,
        })) as NewRow<Table>[],
      );
      if (toAnimalChange)
        await applyAnimalChanges(writer, rows.map(toAnimalChange), { updated_at: now });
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

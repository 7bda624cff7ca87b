import { eq, inArray } from 'drizzle-orm';
import { ACTIVITY_ID } from '@/constants/activities';
import { BREEDING_STATUS_OPEN } from '@/constants/ids';
import { and } from '@/database/conditions';
import { database, type Writer } from '@/database/database';
import type { NewRow, Row, tableManager } from '@/database/tableManager';
import { animal } from '@/database/tables/register';
import { calledNow } from '../../animals/calledNow';
import { AnimalManager } from '../../animals/table';
import { book } from '../../finance/book';
import { WAITING } from '../../shared/serverIds';
import { leaveTasks } from '../../tasks/taskLinks';
import { BatchManager } from '../batches';
import { instant } from './dates';
import type { ActivityTable, AnyActivity, Definition } from './definition';

/** Gives those a breeding status that have none. */
export const openWhoeverIsNothing = (writer: Writer, animals: string[]) =>
  AnimalManager.patch(writer, and(inArray(animal.id, animals), eq(animal.breedStatusId, 0)), {
    breedStatusId: BREEDING_STATUS_OPEN.id,
    breedStatusName: BREEDING_STATUS_OPEN.name,
  });

/** Stores a batch, its rows, its money and what they change on the animals: all or nothing. */
export function recording<Table extends ActivityTable, Saved extends AnyActivity, Own>(
  kind: Definition<Table, Saved, Own>,
  manager: ReturnType<typeof tableManager<Table>>,
) {
  /** One for each animal or pasture. */
  const ownRows = async (writer: Writer, activity: Saved): Promise<object[]> =>
    'animals' in activity
      ? (await calledNow(writer, activity.animals)).map((animal) => ({
          animalId: animal.id,
          animalLocalId: animal.animalLocalId,
          animalVisualId: animal.visualId,
          ...kind.row(activity, animal as never),
        }))
      : activity.pastures.map((pastureId) => ({
          pastureId,
          ...kind.row(activity, undefined as never),
        }));

  async function changeAnimals(writer: Writer, rows: Row<Table>[], now: number) {
    const { effect, opens } = kind;
    if (!effect) return;
    await AnimalManager.patchEach(
      writer,
      rows.map((row) => ({
        id: row.animalLocalId as string,
        ...effect(row),
        updated_at: now,
      })),
    );
    if (opens)
      await openWhoeverIsNothing(
        writer,
        rows.map((row) => row.animalLocalId as string),
      );
  }

  return (activity: Saved): Promise<Row<Table>[]> =>
    database.write(async (writer) => {
      const now = Date.now();
      const common = {
        activityTypeId: activity.activityTypeId ?? ACTIVITY_ID[kind.name],
        activityDate: instant(activity.activityDate),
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
          sv_id: WAITING,
          activityBatchId: WAITING,
          activityBatch: batch?.id,
          activityType: activity.activityType,
          activityCreatedOn: instant(activity.activityCreatedOn),
          ...row,
        })) as NewRow<Table>[],
      );
      await changeAnimals(writer, rows, now);
      await kind.besides?.(writer, activity, rows);
      if (activity.money) await book(writer, activity.money);
      if (kind.leavesTasks)
        await leaveTasks(
          writer,
          rows.map((row) => row.animalId as number),
        );
      return rows;
    });
}

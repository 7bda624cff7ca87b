import type { Writer } from '@/database/database';
import type { NewRow, tableManager } from '@/database/tableManager';
import { animal } from '@/database/tables/register';
import type { ActivityRecord } from '@/services/records';
import { convertToLocalTimezone, readStamp } from '@/utils/dates';
import { readable } from '../../shared/readable';
import { instant } from './dates';
import type { ActivityTable, AnyActivity, Definition } from './definition';

function recordedAt({ activityCreatedOn }: ActivityRecord): number {
  if (!activityCreatedOn) throw new Error('An activity does not say when it was recorded');
  return convertToLocalTimezone(activityCreatedOn).getTime();
}

/** Adds the pulled records that are new here; an activity, once recorded, does not change. */
export const receiving =
  <Table extends ActivityTable, Saved extends AnyActivity, Own>(
    kind: Definition<Table, Saved, Own>,
    manager: ReturnType<typeof tableManager<Table>>,
  ) =>
  (writer: Writer, records: ActivityRecord[]) =>
    manager.addNew(
      writer,
      readable(records, (record) => ({
        animalId: record.animalId,
        animalVisualId: record.animalVisualId,
        activityBatchId: record.activityBatchId,
        activityBatch: record.activityBatch,
        activityTypeId: record.activityTypeId,
        activityType: record.activityType,
        activityDate: instant(record.activityDate),
        activityCreatedOn: recordedAt(record),
        notes: record.notes ?? '',
        sv_id: record.id,
        created_at: readStamp(record.createdOn).getTime(),
        updated_at: readStamp(record.modifiedOn).getTime(),
        ...kind.fromPulled((record[kind.pulled] ?? undefined) as Own, record),
      })) as NewRow<Table>[],
      { animalLocalId: [animal, 'animalId'] },
    );

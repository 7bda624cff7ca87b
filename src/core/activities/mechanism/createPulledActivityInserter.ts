import type { createTableManager, NewRow } from '@/database/createTableManager';
import type { Writer } from '@/database/database';
import { animal } from '@/database/tables/animalsAndRanch';
import type { ActivityRecord } from '@/services/apiTypes';
import { convertToLocalTimezone, parseServerTime } from '@/utils/parseDates';
import { mapSkippingErrors } from '../../shared/serverRecordsToRows';
import type { ActivityKindDefinition, ActivityTable, AnyActivity } from './activityKindDefinition';
import { toMillisecondsOrZero } from './dateConversion';

function parseRecordingTime({ activityCreatedOn }: ActivityRecord): number {
  if (!activityCreatedOn) throw new Error('An activity does not say when it was recorded');
  return convertToLocalTimezone(activityCreatedOn).getTime();
}

/**
 * Returns a function that inserts pulled activities. Existing rows are not updated, because
 * activities never change.
 */
export const createPulledActivityInserter =
  <Table extends ActivityTable, Saved extends AnyActivity, Own>(
    kind: ActivityKindDefinition<Table, Saved, Own>,
    manager: ReturnType<typeof createTableManager<Table>>,
  ) =>
  (writer: Writer, records: ActivityRecord[]) =>
    manager.insertMissing(
      writer,
      mapSkippingErrors(records, (record) => ({
        animalId: record.animalId,
        animalVisualId: record.animalVisualId,
        activityBatchId: record.activityBatchId,
        activityBatch: record.activityBatch,
        activityTypeId: record.activityTypeId,
        activityType: record.activityType,
        activityDate: toMillisecondsOrZero(record.activityDate),
        activityCreatedOn: parseRecordingTime(record),
        notes: record.notes ?? '',
        sv_id: record.id,
        created_at: parseServerTime(record.createdOn).getTime(),
        updated_at: parseServerTime(record.modifiedOn).getTime(),
        ...kind.fromPulled((record[kind.responseKey] ?? undefined) as Own, record),
      })) as NewRow<Table>[],
      { animalLocalId: [animal, 'animalId'] },
    );

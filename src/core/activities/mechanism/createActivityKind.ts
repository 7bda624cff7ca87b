import type { ActivityKindDefinition, ActivityTable, AnyActivity } from './activityKindDefinition';
import { createSyncedActivityKind } from './createSyncedActivityKind';
import { timestampToUtcText } from './dateConversion';

export type {
  Activity,
  ActivityRowToSend,
  AnimalReference,
  PastureActivity,
} from './activityKindDefinition';

/**
 * Creates a kind of activity that has its own columns and its own request. The definition contains
 * only the differences from other kinds; this function and `createSyncedActivityKind` add the parts
 * that all kinds have in common.
 */
export const createActivityKind = <
  Table extends ActivityTable,
  Saved extends AnyActivity,
  Own = Record<string, never>,
>(
  kind: ActivityKindDefinition<Table, Saved, Own>,
) =>
  createSyncedActivityKind({
    ...kind,
    body: (first, rows) => ({
      ...kind.body(first, rows),
      notes: first.notes ?? '',
      activityCreatedOn: timestampToUtcText(first.activityCreatedOn as number),
      validate: false,
      frontendBatchId: first.activityBatch,
    }),
  });

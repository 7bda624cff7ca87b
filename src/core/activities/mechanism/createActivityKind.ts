import { createSyncedKind } from './createSyncedKind';
import { toUtcText } from './dateConversion';
import type { ActivityTable, AnyActivity, KindDefinition } from './kindDefinition';

export type { Activity, AnimalReference, PastureActivity, RowToSend } from './kindDefinition';

/**
 * Creates a kind of activity that has its own columns and its own request. The definition contains
 * only the differences from other kinds; this function and `createSyncedKind` add the parts that
 * all kinds have in common.
 */
export const createActivityKind = <
  Table extends ActivityTable,
  Saved extends AnyActivity,
  Own = Record<string, never>,
>(
  kind: KindDefinition<Table, Saved, Own>,
) =>
  createSyncedKind({
    ...kind,
    body: (first, rows) => ({
      ...kind.body(first, rows),
      notes: first.notes ?? '',
      activityCreatedOn: toUtcText(first.activityCreatedOn as number),
      validate: false,
      frontendBatchId: first.activityBatch,
    }),
  });

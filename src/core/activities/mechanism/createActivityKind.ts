import { createSyncedKind } from './createSyncedKind';
import { toUtcText } from './dateConversion';
import type { ActivityTable, AnyActivity, KindDefinition } from './kindDefinition';

export type { Activity, AnimalReference, PastureActivity, RowToSend } from './kindDefinition';

/**
 * A kind with columns and a request of its own. A description says what the kind alone has;
 * everything that kinds share is added here and in `syncedKind`.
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

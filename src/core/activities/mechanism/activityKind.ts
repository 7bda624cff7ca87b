import { toUtcText } from './dates';
import type { ActivityTable, AnyActivity, Definition } from './definition';
import { syncedKind } from './syncedKind';

export type { Activity, AnimalReference, PastureActivity, RowToSend } from './definition';

/**
 * A kind with columns and a request of its own. A description says what the kind alone has;
 * everything that kinds share is added here and in `syncedKind`.
 */
export const activityKind = <
  Table extends ActivityTable,
  Saved extends AnyActivity,
  Own = Record<string, never>,
>(
  kind: Definition<Table, Saved, Own>,
) =>
  syncedKind({
    ...kind,
    body: (first, rows) => ({
      ...kind.body(first, rows),
      notes: first.notes ?? '',
      activityCreatedOn: toUtcText(first.activityCreatedOn as number),
      validate: false,
      frontendBatchId: first.activityBatch,
    }),
  });

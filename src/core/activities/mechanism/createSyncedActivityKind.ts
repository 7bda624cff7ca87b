import type { SQL } from 'drizzle-orm';
import { ACTIVITY_TYPE_ID, activityKinds } from '@/constants/activityKinds';
import { createTableManager } from '@/database/createTableManager';
import type { Writer } from '@/database/database';
import { createAsyncAction } from '@/store/asyncAction';
import type { ActivityKindDefinition, ActivityTable, AnyActivity } from './activityKindDefinition';
import { createAnimalChangeMapper } from './animalChanges';
import { createActivityAnalyticsSender } from './createActivityAnalyticsSender';
import { createActivityPush } from './createActivityPush';
import { createActivitySaver } from './createActivitySaver';
import { createPulledActivityInserter } from './createPulledActivityInserter';

/**
 * Creates a kind of activity with the functions that record it, push it and store pulled
 * activities.
 */
export function createSyncedActivityKind<
  Table extends ActivityTable,
  Saved extends AnyActivity,
  Own,
>(kind: ActivityKindDefinition<Table, Saved, Own>) {
  const manager = createTableManager(kind.table);
  const toAnimalChange = createAnimalChangeMapper(kind);
  const add = createActivitySaver(kind, manager, toAnimalChange);
  return {
    typeId: ACTIVITY_TYPE_ID[kind.name],
    manager,
    add,
    /** The Redux action that saves an activity: `dispatch(weaning.save(activity))`. */
    save: createAsyncAction(kind.operation ?? activityKinds[kind.name].actionStem, add),
    /** Sends an analytics event for a saved activity. */
    tell: createActivityAnalyticsSender(kind),
    ...createActivityPush(kind, manager),
    unsent: () => manager.pending(),
    /**
     * Returns the changes that activities make to their animals, for all activities that match an
     * SQL condition.
     */
    getAnimalChanges: async (writer: Writer, condition: SQL) =>
      toAnimalChange
        ? (await manager.where(condition, writer)).map((row) => ({
            ...toAnimalChange(row),
            enteredAt: row.activityCreatedOn as number,
          }))
        : [],
    storePulled: createPulledActivityInserter(kind, manager),
  };
}

import type { SQL } from 'drizzle-orm';
import { ACTIVITY_ID, activityKinds } from '@/constants/activities';
import type { Writer } from '@/database/database';
import { createTableManager } from '@/database/tableManager';
import { createAsyncAction } from '@/store/asyncAction';
import type { ActivityKindDefinition, ActivityTable, AnyActivity } from './activityKindDefinition';
import { createAnimalChangeMapper } from './animalChanges';
import { pushActivities } from './pushActivities';
import { recordActivities } from './recordActivities';
import { storePulledActivities } from './storePulledActivities';
import { trackActivity } from './trackActivity';

/**
 * Creates a kind of activity with the functions that record it, push it and store pulled
 * activities.
 */
export function createSyncedKind<Table extends ActivityTable, Saved extends AnyActivity, Own>(
  kind: ActivityKindDefinition<Table, Saved, Own>,
) {
  const manager = createTableManager(kind.table);
  const toAnimalChange = createAnimalChangeMapper(kind);
  const add = recordActivities(kind, manager, toAnimalChange);
  return {
    typeId: ACTIVITY_ID[kind.name],
    manager,
    add,
    /** The Redux action that saves an activity: `dispatch(weaning.save(activity))`. */
    save: createAsyncAction(kind.operation ?? activityKinds[kind.name].actionStem, add),
    /** Tracks a saved activity in analytics. */
    tell: trackActivity(kind),
    ...pushActivities(kind, manager),
    unsent: () => manager.pending(),
    /** Returns the changes that the matching activities make to their animals. */
    getAnimalChanges: async (writer: Writer, condition: SQL) =>
      toAnimalChange ? (await manager.where(condition, writer)).map(toAnimalChange) : [],
    storePulled: storePulledActivities(kind, manager),
  };
}

import type { SQL } from 'drizzle-orm';
import { ACTIVITY_ID, activityKinds } from '@/constants/activities';
import type { Writer } from '@/database/database';
import { tableManager } from '@/database/tableManager';
import { asyncAction } from '@/store/asyncAction';
import { createAnimalChangeMapper } from './animalChanges';
import type { ActivityTable, AnyActivity, KindDefinition } from './kindDefinition';
import { pushActivities } from './pushActivities';
import { recordActivities } from './recordActivities';
import { storePulledActivities } from './storePulledActivities';
import { trackActivity } from './trackActivity';

/**
 * Creates a kind of activity with the functions that record it, push it and store pulled
 * activities.
 */
export function createSyncedKind<Table extends ActivityTable, Saved extends AnyActivity, Own>(
  kind: KindDefinition<Table, Saved, Own>,
) {
  const manager = tableManager(kind.table);
  const toAnimalChange = createAnimalChangeMapper(kind);
  const add = recordActivities(kind, manager, toAnimalChange);
  return {
    typeId: ACTIVITY_ID[kind.name],
    manager,
    add,
    /** The Redux action that saves an activity: `dispatch(weaning.save(activity))`. */
    save: asyncAction(kind.operation ?? activityKinds[kind.name].actionStem, add),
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

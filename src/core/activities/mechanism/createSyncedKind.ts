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

/** One kind of activity: recorded here, sent later, brought from other phones. */
export function createSyncedKind<Table extends ActivityTable, Saved extends AnyActivity, Own>(
  kind: KindDefinition<Table, Saved, Own>,
) {
  const manager = tableManager(kind.table);
  const effect = createAnimalChangeMapper(kind);
  const add = recordActivities(kind, manager, effect);
  return {
    typeId: ACTIVITY_ID[kind.name],
    manager,
    add,
    /** The same for screens: `dispatch(weaning.save(activity))`. */
    save: asyncAction(kind.operation ?? activityKinds[kind.name].actionStem, add),
    /** For analytics, once it is saved. */
    tell: trackActivity(kind),
    ...pushActivities(kind, manager),
    unsent: () => manager.pending(),
    /** What these rows change on their animals. */
    getAnimalChanges: async (writer: Writer, which: SQL) =>
      effect ? (await manager.where(which, writer)).map(effect) : [],
    storePulled: storePulledActivities(kind, manager),
  };
}

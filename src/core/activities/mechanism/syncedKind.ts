import { ACTIVITY_ID, activityKinds } from '@/constants/activities';
import { tableManager } from '@/database/tableManager';
import { asyncAction } from '@/store/asyncAction';
import type { ActivityTable, AnyActivity, Definition } from './definition';
import { receiving } from './receiving';
import { recording } from './recording';
import { sending } from './sending';
import { telling } from './telling';
import { unsentEffects } from './unsentEffects';

/** One kind of activity: recorded here, sent later, brought from other phones. */
export function syncedKind<Table extends ActivityTable, Saved extends AnyActivity, Own>(
  kind: Definition<Table, Saved, Own>,
) {
  const manager = tableManager(kind.table);
  const add = recording(kind, manager);
  return {
    typeId: ACTIVITY_ID[kind.name],
    manager,
    add,
    /** The same for screens: `dispatch(weaning.save(activity))`. */
    save: asyncAction(kind.operation ?? activityKinds[kind.name].actionStem, add),
    /** For analytics, once it is saved. */
    tell: telling(kind),
    ...sending(kind, manager),
    unsent: () => manager.waiting(),
    unsentEffects: unsentEffects(kind, manager),
    storePulled: receiving(kind, manager),
  };
}

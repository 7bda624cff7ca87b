import { ACTIVITY_TYPE_ID, getActivityKindOrTreatment } from '@/constants/activityKinds';
import { database, type Writer } from '@/database/database';
import { api } from '@/services/api';
import type { ActivityRecord } from '@/services/apiTypes';
import { groupBy } from '@/utils/objectsAndLists';
import { singleFlight } from '@/utils/promises';
import { pullAnimals } from '../animals/pull';
import { AnimalManager } from '../animals/tableManager';
import { pullChangesByPage } from '../shared/pullChangesByPage';
import { deleteCalfDrafts } from './calfDrafts';
import { refetchAnimalsWithUnsentActivities } from './reapplyUnsentActivities';
import { syncedActivityKinds } from './syncedActivityKinds';

const animalIdsIn = (records: ActivityRecord[]) => [
  ...new Set(records.map(({ animalId }) => animalId).filter((id) => id > 0)),
];

/**
 * Returns the activity type under which a pulled activity is stored. Activities whose type this
 * version of the app does not know are stored as treatments.
 */
const storedTypeOf = ({ activityTypeId, activityTreatment }: ActivityRecord) =>
  activityTreatment ? ACTIVITY_TYPE_ID[getActivityKindOrTreatment(activityTypeId)] : activityTypeId;

/**
 * Returns a function that pulls the animals of activities if some of them are missing. Activities
 * are stored with the local ids of their animals, so the animals must be stored first.
 */
function createAnimalCheck() {
  const checkedIds = new Set<number>();
  return async (records: ActivityRecord[]): Promise<void> => {
    const uncheckedIds = animalIdsIn(records).filter((id) => !checkedIds.has(id));
    if (uncheckedIds.length === 0) return;
    const missing = await database.read.rows(
      'SELECT value FROM json_each(?) WHERE value NOT IN (SELECT sv_id FROM animal) LIMIT 1',
      [JSON.stringify(uncheckedIds)],
    );
    for (const id of uncheckedIds) checkedIds.add(id);
    if (missing.length > 0) await pullAnimals();
  };
}

/**
 * Deletes the drafts of calvings that another user has recorded. Otherwise the form would restore
 * them for the cow's next calving.
 */
async function deleteDraftsOfCalvings(writer: Writer, calvings: ActivityRecord[]): Promise<void> {
  const dams = await AnimalManager.localIdsByServerId(writer, animalIdsIn(calvings));
  await deleteCalfDrafts(writer, [...dams.values()]);
}

/**
 * The number of activities that are converted without a pause. A larger number would block the user
 * interface of slow phones.
 */
const ROWS_PER_STEP = 200;

export const pullActivities = singleFlight(() =>
  pullChangesByPage({
    key: 'activity',
    watermarkIsServerTime: true,
    request: api.GET_ACTIVITIES,
    items: ({ activites }) => activites,
    prepare: createAnimalCheck(),
    async store(writer, records) {
      const byType = groupBy(records, storedTypeOf);
      let previous: Promise<void> | undefined;
      for (const kind of syncedActivityKinds) {
        const pulled = byType.get(kind.typeId) ?? [];
        for (let at = 0; at < pulled.length; at += ROWS_PER_STEP) {
          // Converts the next activities while the database stores the previous ones.
          const storing = kind.storePulled(writer, pulled.slice(at, at + ROWS_PER_STEP));
          storing.catch(() => {});
          await previous;
          previous = storing;
        }
      }
      await previous;
      await deleteDraftsOfCalvings(writer, byType.get(ACTIVITY_TYPE_ID.calving) ?? []);
      await refetchAnimalsWithUnsentActivities(writer, animalIdsIn(records));
    },
  }),
);

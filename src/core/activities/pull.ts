import { ACTIVITY_ID, toActivityKind } from '@/constants/activities';
import { database } from '@/database/database';
import { api } from '@/services/api';
import type { ActivityRecord } from '@/services/apiTypes';
import { groupBy } from '@/utils/groupBy';
import { pullAnimals } from '../animals/pull';
import { pullPages } from '../shared/pullPages';
import { singleFlight } from '../shared/singleFlight';
import { syncedKinds } from './syncedKinds';

const animalsIn = (records: ActivityRecord[]) => [
  ...new Set(records.map(({ animalId }) => animalId).filter((id) => id > 0)),
];

/** What was filled in for a kind that the back end has invented since is kept like a treatment. */
const typeOf = ({ activityTypeId, activityTreatment }: ActivityRecord) =>
  activityTreatment ? ACTIVITY_ID[toActivityKind(activityTypeId)] : activityTypeId;

/** Rows name their animals by local id, so those that somebody has added just now come first. */
function learningAnimals() {
  const known = new Set<number>();
  return async (records: ActivityRecord[]): Promise<void> => {
    const strange = animalsIn(records).filter((id) => !known.has(id));
    if (strange.length === 0) return;
    const missing = await database.read.rows(
      'SELECT value FROM json_each(?) WHERE value NOT IN (SELECT sv_id FROM animal) LIMIT 1',
      [JSON.stringify(strange)],
    );
    for (const id of strange) known.add(id);
    if (missing.length > 0) await pullAnimals();
  };
}

/** So many are made ready in one go: a slow phone still answers who types meanwhile. */
const READY_AT_ONCE = 200;

export const pullActivities = singleFlight(() =>
  pullPages({
    key: 'activity',
    watermarkIsServerTime: true,
    request: api.GET_ACTIVITIES,
    items: ({ activites }) => activites,
    prepare: learningAnimals(),
    async store(writer, records) {
      const byType = groupBy(records, typeOf);
      let before: Promise<void> | undefined;
      for (const kind of syncedKinds) {
        const pulled = byType.get(kind.typeId) ?? [];
        for (let at = 0; at < pulled.length; at += READY_AT_ONCE) {
          // The device stores one part while the next is made ready.
          const storing = kind.storePulled(writer, pulled.slice(at, at + READY_AT_ONCE));
          storing.catch(() => {});
          await before;
          before = storing;
        }
      }
      await before;
    },
  }),
);

import { ITEM_PER_PAGE } from '@/constants/app';
import { database } from '@/database/database';
import { api } from '@/services/api';
import type { ActivityRecord } from '@/services/records';
import { getDateTimeToUtc } from '@/utils/dates';
import { groupBy } from '@/utils/groupBy';
import { pullAnimals } from '../animals/pull';
import { AnimalManager } from '../animals/table';
import { pull } from '../shared/pull';
import { singleFlight } from '../shared/singleFlight';
import { kinds } from './catalogue';

type LocalIds = Map<number, string>;

/** Rows name their animals by local id, so those that somebody has added just now come first. */
async function learnAnimals(known: LocalIds, records: ActivityRecord[]): Promise<void> {
  const named = new Set(records.map(({ animalId }) => animalId));
  const lookUp = async () => {
    const strange = [...named].filter((id) => id && !known.has(id));
    if (strange.length === 0) return true;
    const found = await AnimalManager.localIds(database.read, strange);
    for (const [id, localId] of found) known.set(id, localId);
    return found.size === strange.length;
  };
  if (await lookUp()) return;
  await pullAnimals();
  await lookUp();
}

export const pullActivities = singleFlight(() => {
  const animals: LocalIds = new Map();
  return pull({
    key: 'activity',
    stampAtEnd: true,
    async ask(since, PageNo) {
      const answer = await api.GET_ACTIVITIES({
        PerPage: ITEM_PER_PAGE,
        PageNo,
        ...(since && { ModifiedOn: getDateTimeToUtc(since.time) }),
      });
      await learnAnimals(animals, answer.result.activites);
      return answer;
    },
    read: ({ result, currentUtcDateTime }, page) => ({
      items: result.activites,
      stamp: result.activites.length ? currentUtcDateTime : undefined,
      more: page * ITEM_PER_PAGE < result.total,
    }),
    async store(writer, records) {
      const byType = groupBy(records, ({ activityTypeId }) => activityTypeId);
      for (const kind of kinds) {
        const pulled = byType.get(kind.typeId);
        if (pulled) await kind.storePulled(writer, pulled, animals);
      }
    },
  });
});

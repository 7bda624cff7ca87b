import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import { addNamesForIds, type NamesById } from '../catalogue/addNamesForIds';
import type { RanchStore, StoredRecord } from '../store/ranchStore';
import type { Activity } from '../store/recordTypes';

const titlesByTypeId = new Map(ACTIVITY_TYPES.map(({ id, title }) => [id, title]));

/** Adds the animal's ear tag to each object that contains an animal id. */
const addEarTags = (value: unknown, idKey: 'id' | 'animalId', names: NamesById): unknown => {
  if (Array.isArray(value)) return value.map((element) => addEarTags(element, idKey, names));
  if (value === null || typeof value !== 'object') return value;
  return { ...value, visualId: names.get((value as Record<string, number>)[idKey] ?? 0) ?? '' };
};

/**
 * For each activity field with nested ids, such as `calves`, a function that returns the response
 * fields with the names or ear tags of these records.
 */
const NAMES_OF_NESTED_IDS: Record<
  string,
  (value: unknown, ranch: RanchStore) => Record<string, unknown>
> = {
  previousGroupIds: (ids, ranch) => ({
    previousGroups: (ids as number[]).map((id) => ranch.namesById('group').get(id) ?? ''),
  }),
  bulls: (bulls, ranch) => ({ bulls: addEarTags(bulls, 'animalId', ranch.namesById('animal')) }),
  donorCow: (cow, ranch) => ({
    donorCow: addEarTags(cow, 'animalId', ranch.namesById('animal')),
  }),
  calves: (calves, ranch) => ({ calves: addEarTags(calves, 'id', ranch.namesById('animal')) }),
};

/** Converts a stored activity to the format of the server's responses. */
export const toActivityResponse = (ranch: RanchStore, activity: StoredRecord<Activity>) => {
  const { own, activityCreatedOn, userId, isDeleted, ...common } = activity;
  const values = addNamesForIds(ranch, own.values);
  for (const [key, value] of Object.entries(own.values)) {
    Object.assign(values, NAMES_OF_NESTED_IDS[key]?.(value, ranch));
  }
  return {
    ...common,
    userId,
    activityType: titlesByTypeId.get(common.activityTypeId) ?? '',
    animalVisualId: ranch.namesById('animal').get(common.animalId) ?? '',
    activityBatch: ranch.namesById('batch').get(common.activityBatchId),
    // The app expects the creation date of an activity in UTC without the "Z".
    activityCreatedOn: activityCreatedOn.slice(0, 19),
    ...(own.member === 'activitySale' && { soldTo: soldTo(ranch, own.values) }),
    [own.member]: values,
  };
};

const soldTo = (ranch: RanchStore, { financeAgentId }: Record<string, unknown>) =>
  ranch.namesById('FinanceCustomer').get(Number(financeAgentId)) ?? '';

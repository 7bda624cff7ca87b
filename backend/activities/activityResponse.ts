import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import { addNames, type NamesById } from '../catalogue/namesById';
import type { RanchStore, StoredRecord } from '../store/ranchStore';
import type { Activity } from '../store/records';

const titles = new Map(ACTIVITY_TYPES.map(({ id, title }) => [id, title]));

const animalsNamed = (value: unknown, idKey: 'id' | 'animalId', names: NamesById): unknown => {
  if (Array.isArray(value)) return value.map((one) => animalsNamed(one, idKey, names));
  if (value === null || typeof value !== 'object') return value;
  return { ...value, visualId: names.get((value as Record<string, number>)[idKey] ?? 0) ?? '' };
};

/** Names that stand elsewhere than beside an id. */
const OWN_NAMES: Record<string, (value: unknown, ranch: RanchStore) => Record<string, unknown>> = {
  previousGroupIds: (ids, ranch) => ({
    previousGroups: (ids as number[]).map((id) => ranch.namesById('group').get(id) ?? ''),
  }),
  bulls: (bulls, ranch) => ({ bulls: animalsNamed(bulls, 'animalId', ranch.namesById('animal')) }),
  donorCow: (cow, ranch) => ({
    donorCow: animalsNamed(cow, 'animalId', ranch.namesById('animal')),
  }),
  calves: (calves, ranch) => ({ calves: animalsNamed(calves, 'id', ranch.namesById('animal')) }),
};

/** An activity as the application reads it. */
export const toActivityResponse = (ranch: RanchStore, stored: StoredRecord<Activity>) => {
  const { own, activityCreatedOn, userId, isDeleted, ...common } = stored;
  const values = addNames(ranch, own.values);
  for (const [key, value] of Object.entries(own.values)) {
    Object.assign(values, OWN_NAMES[key]?.(value, ranch));
  }
  return {
    ...common,
    userId,
    activityType: titles.get(common.activityTypeId) ?? '',
    animalVisualId: ranch.namesById('animal').get(common.animalId) ?? '',
    activityBatch: ranch.namesById('batch').get(common.activityBatchId),
    // The only date that is UTC without saying so.
    activityCreatedOn: activityCreatedOn.slice(0, 19),
    ...(own.member === 'activitySale' && { soldTo: soldTo(ranch, own.values) }),
    [own.member]: values,
  };
};

const soldTo = (ranch: RanchStore, { financeAgentId }: Record<string, unknown>) =>
  ranch.namesById('FinanceCustomer').get(Number(financeAgentId)) ?? '';

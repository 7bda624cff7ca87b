import { ACTIVITY_TYPES } from '../catalogue/activityTypes';
import { addNames, type Names } from '../catalogue/names';
import type { Ranch, Stored } from '../store/ranch';
import type { Activity } from '../store/records';

const titles = new Map(ACTIVITY_TYPES.map(({ id, title }) => [id, title]));

const animalsNamed = (value: unknown, idKey: 'id' | 'animalId', names: Names): unknown => {
  if (Array.isArray(value)) return value.map((one) => animalsNamed(one, idKey, names));
  if (value === null || typeof value !== 'object') return value;
  return { ...value, visualId: names.get((value as Record<string, number>)[idKey] ?? 0) ?? '' };
};

/** Names that stand elsewhere than beside an id. */
const OWN_NAMES: Record<string, (value: unknown, ranch: Ranch) => Record<string, unknown>> = {
  previousGroupIds: (ids, ranch) => ({
    previousGroups: (ids as number[]).map((id) => ranch.names('group').get(id) ?? ''),
  }),
  bulls: (bulls, ranch) => ({ bulls: animalsNamed(bulls, 'animalId', ranch.names('animal')) }),
  donorCow: (cow, ranch) => ({ donorCow: animalsNamed(cow, 'animalId', ranch.names('animal')) }),
  calves: (calves, ranch) => ({ calves: animalsNamed(calves, 'id', ranch.names('animal')) }),
};

/** An activity as the application reads it. */
export const toActivityRecord = (ranch: Ranch, stored: Stored<Activity>) => {
  const { own, activityCreatedOn, userId, isDeleted, ...common } = stored;
  const values = addNames(ranch, own.values);
  for (const [key, value] of Object.entries(own.values)) {
    Object.assign(values, OWN_NAMES[key]?.(value, ranch));
  }
  return {
    ...common,
    userId,
    activityType: titles.get(common.activityTypeId) ?? '',
    animalVisualId: ranch.names('animal').get(common.animalId) ?? '',
    activityBatch: ranch.names('batch').get(common.activityBatchId),
    // The only date that is UTC without saying so.
    activityCreatedOn: activityCreatedOn.slice(0, 19),
    ...(own.member === 'activitySale' && { soldTo: soldTo(ranch, own.values) }),
    [own.member]: values,
  };
};

const soldTo = (ranch: Ranch, { financeAgentId }: Record<string, unknown>) =>
  ranch.names('FinanceCustomer').get(Number(financeAgentId)) ?? '';

import { FINANCE_DETAILS, MAINTENANCE_TYPES } from '../catalogue/finance';
import { LIST_KINDS, LISTS } from '../catalogue/lists';
import { PREFERENCE_KEYS, PREFERENCES } from '../catalogue/preferences';
import { Ranch } from '../store/ranch';
import type { Store } from '../store/store';

/** A new ranch, with the lists that every ranch starts with. */
export const createRanch = (store: Store, name: string): Ranch => {
  const ranch = new Ranch(store, store.nextId('ranch'));
  const preferences = Object.fromEntries(
    PREFERENCE_KEYS.map((key) => [key, PREFERENCES[key].initial]),
  );
  ranch.add('ranch', { name, description: '', preferences, preferencesChanged: 0 }, ranch.id);
  for (const kind of LIST_KINDS) {
    for (const { id, ...value } of LISTS[kind]) {
      ranch.add(kind, { ...value, isEditable: false }, id);
    }
  }
  for (const { id, ...detail } of FINANCE_DETAILS) ranch.add('financeDetail', detail, id);
  for (const { id, ...type } of MAINTENANCE_TYPES) ranch.add('maintenanceType', type, id);
  return ranch;
};

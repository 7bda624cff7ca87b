import { DEFAULT_OPTION_LISTS, LIST_KINDS } from '../catalogue/defaultOptionLists';
import { DEFAULT_MAINTENANCE_TYPES, FINANCE_CATEGORIES } from '../catalogue/financeCategories';
import { PREFERENCE_KEYS, PREFERENCES } from '../catalogue/ranchPreferenceDefaults';
import { RanchStore } from '../store/ranchStore';
import type { Store } from '../store/store';

/** Creates a ranch with the default preferences and lists. */
export const createRanch = (store: Store, name: string): RanchStore => {
  const ranch = new RanchStore(store, store.nextId('ranch'));
  const preferences = Object.fromEntries(
    PREFERENCE_KEYS.map((key) => [key, PREFERENCES[key].initial]),
  );
  ranch.add('ranch', { name, description: '', preferences, preferencesChanged: 0 }, ranch.id);
  for (const kind of LIST_KINDS) {
    for (const { id, ...value } of DEFAULT_OPTION_LISTS[kind]) {
      ranch.add(kind, { ...value, isEditable: false }, id);
    }
  }
  for (const { id, ...detail } of FINANCE_CATEGORIES) ranch.add('financeDetail', detail, id);
  for (const { id, ...type } of DEFAULT_MAINTENANCE_TYPES) ranch.add('maintenanceType', type, id);
  return ranch;
};

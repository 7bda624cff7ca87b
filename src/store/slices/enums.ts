import type { Operation } from '../actionTypes';
import { prepend, replaceBySvId } from '../lists';
import type { Animal, CattleGroup, ListValue, Pasture } from '../rows';
import { createSlice, load, reload } from '../slice';
import type { Language } from './user';

export interface ContactReason {
  sv_id: number;
  name: string;
  isHidden: boolean;
  feedbackOptions: unknown;
}

/** Set by a screen before it goes back, for the screen that is returned to. */
export interface BackNavigation {
  isAnimal?: boolean;
  isPasture?: boolean;
}

interface EnumsState {
  loading: boolean;
  pastures: Pasture[];
  cattleGroups: CattleGroup[];
  onlySireAnimal: Animal[];
  onlyDamsAnimal: Animal[];
  contactReason: ContactReason[];
  languages: Language[];
  /** Every value of every list, to name what activities refer to. */
  referenceEnums: ListValue[];
  /** The ownership that the pasture list shows; 0 for all. */
  defaultPastureFilter: number;
  backNavigation: BackNavigation;
}

const initial: EnumsState = {
  loading: false,
  pastures: [],
  cattleGroups: [],
  onlySireAnimal: [],
  onlyDamsAnimal: [],
  contactReason: [],
  languages: [],
  referenceEnums: [],
  defaultPastureFilter: 0,
  backNavigation: { isAnimal: false, isPasture: false },
};

const list = (operation: Operation, into: keyof EnumsState, from: string) =>
  load<EnumsState>(operation, { flag: 'loading', into, from });

export const enumReducer = createSlice(
  initial,
  list('GET_PASTURES', 'pastures', 'pastures'),
  list('DELETE_PASTURE', 'pastures', 'pastures'),
  list('GET_CATTLE_GROUPS', 'cattleGroups', 'cattleGroups'),
  list('GET_ONLY_SIRE_ANIMAL', 'onlySireAnimal', 'animals'),
  list('GET_ONLY_DAMS_ANIMAL', 'onlyDamsAnimal', 'animals'),
  list('GET_CONTACT_US_REASONS', 'contactReason', 'contactReason'),
  load('ADD_PASTURE', {
    flag: 'loading',
    into: 'pastures',
    from: 'addnewPasture',
    joins: prepend,
  }),
  load('UPDATE_PASTURE', {
    flag: 'loading',
    into: 'pastures',
    from: 'updatepastures',
    joins: replaceBySvId,
  }),
  load('ADD_CATTLE_GROUP', {
    flag: 'loading',
    into: 'cattleGroups',
    from: 'newGroup',
    joins: prepend,
  }),
  load('UPDATE_CATTLE_GROUP', {
    flag: 'loading',
    into: 'cattleGroups',
    from: 'updatedGroup',
    joins: replaceBySvId,
  }),
  load('ADD_DEATH_CAUSE', { flag: 'loading' }),
  load('GET_LANGUAGE', { flag: 'loading' }),
  load('ASSERT_PASTURE_FILTER', { flag: 'loading', into: 'defaultPastureFilter' }),
  load('GET_NAVIGATION', { into: 'backNavigation', failed: {} }),
  load('GET_REFERENCE_ENUM', { into: 'referenceEnums', failed: [] }),
  reload({ PASTURE: 'pastures', GROUP: 'cattleGroups' }, 'loading'),
  {
    GET_LANGUAGE_SUCCESS: (_, payload?: { data?: { result?: Language[] } }) => ({
      loading: false,
      languages: payload?.data?.result ?? [],
    }),
    // The sign-in that follows looks the user's language up here.
    LOGOUT_SUCCESS: ({ languages }) => ({ ...initial, languages }),
  },
);

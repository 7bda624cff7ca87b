import { prepend, replaceBySvId } from '../lists';
import type {
  Animal,
  BackNavigation,
  CattleGroup,
  ContactReason,
  Language,
  ListValue,
  Pasture,
} from '../rows';
import { createSlice, load, reload } from '../slice';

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

export const enumReducer = createSlice(
  initial,
  load('GET_PASTURES', 'loading', (_, { pastures }) => ({ pastures })),
  load('DELETE_PASTURE', 'loading', (_, { pastures }) => ({ pastures })),
  load('ADD_PASTURE', 'loading', ({ pastures }, { addnewPasture }) => ({
    pastures: prepend(pastures, addnewPasture),
  })),
  load('UPDATE_PASTURE', 'loading', ({ pastures }, { updatepastures }) => ({
    pastures: replaceBySvId(pastures, updatepastures),
  })),
  load('GET_CATTLE_GROUPS', 'loading', (_, { cattleGroups }) => ({ cattleGroups })),
  load('ADD_CATTLE_GROUP', 'loading', ({ cattleGroups }, { newGroup }) => ({
    cattleGroups: prepend(cattleGroups, newGroup),
  })),
  load('UPDATE_CATTLE_GROUP', 'loading', ({ cattleGroups }, { updatedGroup }) => ({
    cattleGroups: replaceBySvId(cattleGroups, updatedGroup),
  })),
  load('DELETE_CATTLE_GROUP', 'loading', (_, { groups }) => ({ cattleGroups: groups })),
  load('GET_ONLY_SIRE_ANIMAL', 'loading', (_, { animals }) => ({ onlySireAnimal: animals })),
  load('GET_ONLY_DAMS_ANIMAL', 'loading', (_, { animals }) => ({ onlyDamsAnimal: animals })),
  load('GET_CONTACT_US_REASONS', 'loading', (_, { contactReason }) => ({ contactReason })),
  load('GET_LANGUAGE', 'loading', (_, { data }) => ({ languages: data.result })),
  load('ADD_DEATH_CAUSE', 'loading'),
  load('ASSERT_PASTURE_FILTER', 'loading', (_, ownership) => ({ defaultPastureFilter: ownership })),
  load('GET_NAVIGATION', [], (_, backNavigation) => ({ backNavigation }), { backNavigation: {} }),
  load('GET_REFERENCE_ENUM', [], (_, referenceEnums) => ({ referenceEnums }), {
    referenceEnums: [],
  }),
  reload({ PASTURE: 'pastures', GROUP: 'cattleGroups' }, 'loading'),
  {
    // The sign-in that follows looks the user's language up here.
    LOGOUT_SUCCESS: ({ languages }) => ({ ...initial, languages }),
  },
);

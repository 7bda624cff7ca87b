import { createSliceReducer } from '../createSliceReducer';
import { prependRecord, replaceRecordByServerId } from '../listUpdates';
import type {
  BackNavigationResult,
  CattleGroup,
  ContactReason,
  Language,
  Pasture,
} from '../recordTypes';

interface EnumsState {
  pastures: Pasture[];
  cattleGroups: CattleGroup[];
  contactReason: ContactReason[];
  languages: Language[];
  /**
   * Id of the type of ownership, such as rented, by which the user has filtered the list of
   * pastures. 0 means all pastures.
   */
  defaultPastureFilter: number;
  backNavigation: BackNavigationResult;
}

const initial: EnumsState = {
  pastures: [],
  cattleGroups: [],
  contactReason: [],
  languages: [],
  defaultPastureFilter: 0,
  backNavigation: { isAnimal: false, isPasture: false },
};

export const enumReducer = createSliceReducer(initial, {
  PASTURE: (state, { data = state.pastures }) => ({ pastures: data }),
  GET_PASTURES_SUCCESS: (_, { pastures }) => ({ pastures }),
  ADD_PASTURE_SUCCESS: ({ pastures }, { addnewPasture }) => ({
    pastures: prependRecord(pastures, addnewPasture),
  }),
  UPDATE_PASTURE_SUCCESS: ({ pastures }, { updatepastures }) => ({
    pastures: replaceRecordByServerId(pastures, updatepastures),
  }),
  DELETE_PASTURE_SUCCESS: (_, { pastures }) => ({ pastures }),
  ASSERT_PASTURE_FILTER_SUCCESS: (_, ownership) => ({ defaultPastureFilter: ownership }),

  GROUP: (state, { data = state.cattleGroups }) => ({ cattleGroups: data }),
  GET_CATTLE_GROUPS_SUCCESS: (_, { cattleGroups }) => ({ cattleGroups }),
  ADD_CATTLE_GROUP_SUCCESS: ({ cattleGroups }, { newGroup }) => ({
    cattleGroups: prependRecord(cattleGroups, newGroup),
  }),
  UPDATE_CATTLE_GROUP_SUCCESS: ({ cattleGroups }, { updatedGroup }) => ({
    cattleGroups: replaceRecordByServerId(cattleGroups, updatedGroup),
  }),
  DELETE_CATTLE_GROUP_SUCCESS: (_, { groups }) => ({ cattleGroups: groups }),

  GET_CONTACT_US_REASONS_SUCCESS: (_, { contactReason }) => ({ contactReason }),
  GET_LANGUAGE_SUCCESS: (_, { data }) => ({ languages: data.result ?? [] }),
  GET_NAVIGATION_SUCCESS: (_, backNavigation) => ({ backNavigation }),

  // A sign-out keeps the list of languages, because the next sign-in looks up the user's language
  // in it.
  LOGOUT_SUCCESS: ({ languages }) => ({ ...initial, languages }),
});

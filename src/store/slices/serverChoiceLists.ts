import type { ListKind } from '@/constants/choiceLists';
import { createSliceReducer } from '../createSliceReducer';
import type { ListValue } from '../recordTypes';

type Lists = Partial<Record<ListKind, ListValue[]>>;

const initial: { commonEnum: Lists } = { commonEnum: {} };

/** Replaces the lists of choices that a Redux action contains and keeps all other lists. */
const merge = ({ commonEnum }: typeof initial, changedLists?: Lists) => ({
  commonEnum: { ...commonEnum, ...changedLists },
});

export const commonEnumReducer = createSliceReducer(initial, {
  GENERAL_COMMON_ENUM: (state, { data }) => merge(state, data),
  GET_COMMON_ENUM_SUCCESS: merge,
  ADD_COMMON_ENUM_SUCCESS: merge,
  UPDATE_COMMON_ENUM_SUCCESS: merge,
  DELETE_COMMON_ENUM_SUCCESS: merge,
  LOGOUT_SUCCESS: () => initial,
});

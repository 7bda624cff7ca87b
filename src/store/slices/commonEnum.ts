import type { ListKind } from '@/constants/listKinds';
import type { ListValue } from '../rows';
import { createSlice, load } from '../slice';

type Lists = Partial<Record<ListKind, ListValue[]>>;

const initial: { loading: boolean; commonEnum: Lists } = { loading: false, commonEnum: {} };

/** The lists that an action names take the place of their former selves. */
const merge = ({ commonEnum }: typeof initial, named: Lists = {}) => ({
  commonEnum: { ...commonEnum, ...named },
});

export const commonEnumReducer = createSlice(
  initial,
  load('GET_COMMON_ENUM', 'loading', merge),
  load('ADD_COMMON_ENUM', 'loading', merge),
  load('UPDATE_COMMON_ENUM', 'loading', merge),
  load('DELETE_COMMON_ENUM', 'loading', merge),
  {
    GENERAL_COMMON_ENUM: (state, { data }) => ({ loading: false, ...merge(state, data) }),
    LOGOUT_SUCCESS: () => initial,
  },
);

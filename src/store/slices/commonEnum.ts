import type { ListKind } from '@/constants/listKinds';
import type { Operation } from '../actionTypes';
import type { ListValue } from '../rows';
import { createSlice, load } from '../slice';

type Lists = Partial<Record<ListKind, ListValue[]>>;

const initial: { loading: boolean; commonEnum: Lists } = { loading: false, commonEnum: {} };

/** The lists that an action names take the place of their former selves. */
const merge = (held: Lists, named: Lists): Lists => ({ ...held, ...named });

const change = (operation: Operation) =>
  load<typeof initial>(operation, { flag: 'loading', into: 'commonEnum', joins: merge });

export const commonEnumReducer = createSlice(
  initial,
  change('GET_COMMON_ENUM'),
  change('ADD_COMMON_ENUM'),
  change('UPDATE_COMMON_ENUM'),
  change('DELETE_COMMON_ENUM'),
  {
    GENERAL_COMMON_ENUM: ({ commonEnum }, { data }: { data: Lists }) => ({
      loading: false,
      commonEnum: merge(commonEnum, data),
    }),
    LOGOUT_SUCCESS: () => initial,
  },
);

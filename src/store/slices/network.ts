import { createSlice } from '../slice';

/** What the connectivity listener reported last; offline until its first report. */
export const networkReducer = createSlice(
  { isConnected: false },
  { NETWORK_SUCCESS: (_, { data }) => ({ isConnected: data }) },
);

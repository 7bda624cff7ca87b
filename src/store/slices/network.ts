import { createReducer } from '../createReducer';

/** What the connectivity listener reported last; offline until its first report. */
export const networkReducer = createReducer(
  { isConnected: false },
  { NETWORK_SUCCESS: (_, { data }) => ({ isConnected: data }) },
);

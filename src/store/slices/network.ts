import { createReducer } from '../createReducer';

/**
 * Whether the phone is online, as the connectivity listener has last reported. False until its
 * first report.
 */
export const networkReducer = createReducer(
  { isConnected: false },
  { NETWORK_SUCCESS: (_, { data }) => ({ isConnected: data }) },
);

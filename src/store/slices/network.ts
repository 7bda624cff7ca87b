import { createSliceReducer } from '../createSliceReducer';

/**
 * Whether the phone has a connection. False until the phone has reported its connection for the
 * first time.
 */
export const networkReducer = createSliceReducer(
  { isConnected: false },
  { NETWORK_SUCCESS: (_, { data }) => ({ isConnected: data }) },
);

import type { Batch } from '../rows';
import { createSlice, load, reload } from '../slice';

const initial: { batches: Batch[] } = { batches: [] };

export const batchReducer = createSlice(
  initial,
  load('GET_ACTIVITY_BATCH', { into: 'batches', from: 'data' }),
  reload({ BATCH: 'batches' }),
  { LOGOUT_SUCCESS: () => initial },
);

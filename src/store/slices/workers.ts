import { createSliceReducer } from '../createSliceReducer';
import { replaceRecordByServerId } from '../listUpdates';
import type { Worker } from '../recordTypes';

/** The list of workers includes deleted workers, because old records refer to them. */
const initial: { workers: Worker[] } = { workers: [] };

export const workerReducer = createSliceReducer(initial, {
  WORKER: ({ workers }, { data = workers }) => ({ workers: data }),
  GET_WORKER_SUCCESS: (_, { data }) => ({ workers: data }),
  ADD_WORKER_SUCCESS: ({ workers }, { addNewWorker: added }) => ({
    workers: added ? [...workers.filter(({ sv_id }) => sv_id !== added.sv_id), added] : workers,
  }),
  UPDATE_WORKER_SUCCESS: ({ workers }, { updatedWorker }) => ({
    workers: replaceRecordByServerId(workers, updatedWorker),
  }),
  DELETE_WORKER_SUCCESS: ({ workers }, { workers: remaining }) => ({
    workers: workers.map((worker) =>
      remaining.some(({ sv_id }) => sv_id === worker.sv_id)
        ? worker
        : { ...worker, isDeleted: true },
    ),
  }),
  LOGOUT_SUCCESS: () => initial,
});

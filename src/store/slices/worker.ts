import { replaceBySvId } from '../lists';
import type { Worker } from '../rows';
import { createSlice, load } from '../slice';

interface WorkerState {
  loading: boolean;
  workers: Worker[];
  nonDeletedWorkers: Worker[];
}

const initial: WorkerState = { loading: false, workers: [], nonDeletedWorkers: [] };

const both = (workers: Worker[]): WorkerState => ({
  loading: false,
  workers,
  nonDeletedWorkers: workers.filter(({ isDeleted }) => !isDeleted),
});

export const workerReducer = createSlice(
  initial,
  load('GET_WORKER', 'loading', (_, { data }) => both(data)),
  load('DELETE_WORKER', 'loading', (_, { workers }) => ({ nonDeletedWorkers: workers })),
  load('UPDATE_WORKER', 'loading', ({ workers, nonDeletedWorkers }, { updatedWorker }) => ({
    workers: replaceBySvId(workers, updatedWorker),
    nonDeletedWorkers: replaceBySvId(nonDeletedWorkers, updatedWorker),
  })),
  load('ADD_WORKER', 'loading', ({ workers }, { addNewWorker: added }) =>
    added ? both([...workers.filter(({ sv_id }) => sv_id !== added.sv_id), added]) : {},
  ),
  load('RESEND_WORKER_INVITE', 'loading'),
  {
    WORKER: (_, { data }) => (data ? both(data) : {}),
    LOGOUT_SUCCESS: () => initial,
  },
);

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
  load('GET_WORKER', { flag: 'loading' }),
  load('DELETE_WORKER', { flag: 'loading', into: 'nonDeletedWorkers', from: 'workers' }),
  load('UPDATE_WORKER', {
    flag: 'loading',
    into: ['workers', 'nonDeletedWorkers'],
    from: 'updatedWorker',
    joins: replaceBySvId,
  }),
  load('ADD_WORKER', { flag: 'loading' }),
  load('RESEND_WORKER_INVITE', { flag: 'loading' }),
  {
    GET_WORKER_SUCCESS: (_, { data }: { data: Worker[] }) => both(data),
    ADD_WORKER_SUCCESS: ({ workers }, payload?: { addNewWorker?: Worker }) => {
      const added = payload?.addNewWorker;
      if (!added) return { loading: false };
      return both([...workers.filter(({ sv_id }) => sv_id !== added.sv_id), added]);
    },
    WORKER: (_, { data }: { data: Worker[] }) => both(data),
    LOGOUT_SUCCESS: () => initial,
  },
);

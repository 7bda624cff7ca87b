import { api } from '@/services/api';
import { pullPages } from '../shared/pullPages';
import { readable } from '../shared/readable';
import { inTurn } from '../shared/singleFlight';
import { workerMapDTOTOModel } from './mapping';
import { WorkerManager } from './table';

/** Brings the people of the ranch, its owner included. */
export const pullWorkers = inTurn(() =>
  pullPages({
    key: 'workers',
    marksClock: true,
    request: api.GET_WORKER,
    items: ({ users }) => users,
    store: (writer, records) =>
      WorkerManager.storePulled(writer, readable(records, workerMapDTOTOModel)),
  }),
);

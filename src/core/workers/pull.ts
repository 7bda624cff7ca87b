import { api } from '@/services/api';
import { changedSince } from '../shared/pullChanges';
import { pullPages } from '../shared/pullPages';
import { readable } from '../shared/readable';
import { singleFlight } from '../shared/singleFlight';
import { workerMapDTOTOModel } from './mapping';
import { WorkerManager } from './table';

/** Brings the people of the ranch, its owner included. */
export const pullWorkers = singleFlight(() =>
  pullPages({
    key: 'workers',
    marksClock: true,
    ask: (page, since) => api.GET_WORKER({ ...page, ...changedSince(since) }),
    items: ({ users }) => users,
    store: (writer, records) =>
      WorkerManager.storePulled(writer, readable(records, workerMapDTOTOModel)),
  }),
);

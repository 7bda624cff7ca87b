import { api } from '@/services/api';
import { mapSkippingErrors } from '../shared/mapSkippingErrors';
import { pullPages } from '../shared/pullPages';
import { shareNextRun } from '../shared/singleFlight';
import { workerMapDTOTOModel } from './mapping';
import { WorkerManager } from './tableManager';

/** Brings the people of the ranch, its owner included. */
export const pullWorkers = shareNextRun(() =>
  pullPages({
    key: 'workers',
    watermarkIsServerTime: true,
    request: api.GET_WORKER,
    items: ({ users }) => users,
    store: (writer, records) =>
      WorkerManager.storePulled(writer, mapSkippingErrors(records, workerMapDTOTOModel)),
  }),
);

import { api } from '@/services/api';
import { mapSkippingErrors } from '../shared/mapSkippingErrors';
import { pullChangesByPage } from '../shared/pullChangesByPage';
import { shareNextRun } from '../shared/singleFlight';
import { workerMapDTOTOModel } from './mapping';
import { WorkerManager } from './tableManager';

/** Pulls the workers of the ranch and the owner of the ranch. */
export const pullWorkers = shareNextRun(() =>
  pullChangesByPage({
    key: 'workers',
    watermarkIsServerTime: true,
    request: api.GET_WORKER,
    items: ({ users }) => users,
    store: (writer, records) =>
      WorkerManager.storePulled(writer, mapSkippingErrors(records, workerMapDTOTOModel)),
  }),
);

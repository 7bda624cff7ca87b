import { ITEM_PER_PAGE } from '@/constants/app';
import { api } from '@/services/api';
import { getDateTimeToUtc } from '@/utils/dates';
import { pull } from '../shared/pull';
import { readable } from '../shared/readable';
import { singleFlight } from '../shared/singleFlight';
import { workerMapDTOTOModel } from './mapping';
import { WorkerManager } from './table';

/** Brings the people of the ranch, its owner included. */
export const pullWorkers = singleFlight(() =>
  pull({
    key: 'workers',
    stampAtEnd: true,
    ask: (since, PageNo) =>
      api.GET_WORKER({
        PerPage: ITEM_PER_PAGE,
        PageNo,
        ...(since && { ModifiedOn: getDateTimeToUtc(since.time) }),
      }),
    read: ({ result, currentUtcDateTime }, page) => ({
      items: result.users,
      stamp: currentUtcDateTime,
      more: result.users.length > 0 && page * ITEM_PER_PAGE < result.total,
    }),
    store: (writer, records) =>
      WorkerManager.storePulled(writer, readable(records, workerMapDTOTOModel)),
  }),
);

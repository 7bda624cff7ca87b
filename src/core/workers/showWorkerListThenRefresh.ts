import { showListThenRefresh } from '../shared/showListThenRefresh';
import { workerList } from './workerListWithOnlineEditing';

export const getWorker = showListThenRefresh(workerList, 'GET_WORKER', (data) => ({ data }));

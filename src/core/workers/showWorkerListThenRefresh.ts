import { showListThenRefresh } from '../shared/showListThenRefresh';
import { workerList } from './readWorkersAndEditOnline';

export const getWorker = showListThenRefresh(workerList, 'GET_WORKER', (data) => ({ data }));

import { showListThenRefresh } from '../shared/showListThenRefresh';
import { workerList } from './readAndEditWorkersOnline';

export const getWorker = showListThenRefresh(workerList, 'GET_WORKER', (data) => ({ data }));

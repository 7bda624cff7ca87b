import { showListThenRefresh } from '../shared/showListThenRefresh';
import { workerList } from './workersEditedOnline';

export const getWorker = showListThenRefresh(workerList, 'GET_WORKER', (data) => ({ data }));

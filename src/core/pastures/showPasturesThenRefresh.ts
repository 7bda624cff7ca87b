import { showListThenRefresh } from '../shared/showListThenRefresh';
import { pastureList } from './readPasturesAndEditOnline';

export const getPastures = showListThenRefresh(pastureList, 'GET_PASTURES', (pastures) => ({
  pastures,
}));

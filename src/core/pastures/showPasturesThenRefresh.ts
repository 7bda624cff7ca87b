import { showListThenRefresh } from '../shared/showListThenRefresh';
import { pastureList } from './readAndEditPasturesOnline';

export const getPastures = showListThenRefresh(pastureList, 'GET_PASTURES', (pastures) => ({
  pastures,
}));

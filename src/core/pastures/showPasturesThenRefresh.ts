import { showListThenRefresh } from '../shared/showListThenRefresh';
import { pastureList } from './pasturesEditedOnline';

export const getPastures = showListThenRefresh(pastureList, 'GET_PASTURES', (pastures) => ({
  pastures,
}));

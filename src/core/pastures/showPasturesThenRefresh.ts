import { showListThenRefresh } from '../shared/showListThenRefresh';
import { pastureList } from './pastureListWithOnlineEditing';

export const getPastures = showListThenRefresh(pastureList, 'GET_PASTURES', (pastures) => ({
  pastures,
}));

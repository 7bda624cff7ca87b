import { createAsyncAction } from '@/store/asyncAction';
import { getEnumData } from './readChoiceListsFromDatabase';

/**
 * Copies the values of one choice list, such as all breeds, from the database into the Redux store.
 */
export const getCommonEnum = createAsyncAction('GET_COMMON_ENUM', getEnumData, {
  success: (values, kind) => ({ [kind]: values }),
});

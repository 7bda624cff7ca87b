import { getEnumData } from '../lists/readChoiceListsFromDatabase';
import { type Container, SEMEN_CONTAINER } from './semenContainersOfBull';

/** Returns all semen containers of the ranch, for breedings without a selected bull. */
export const getAllContainer = async (): Promise<Container[]> =>
  (await getEnumData(SEMEN_CONTAINER)).map(({ id, name }) => ({ sv_id: id, name }));

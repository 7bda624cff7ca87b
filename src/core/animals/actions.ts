import { LOCAL_STORAGE_KEYS } from '@/constants/storageKeys';
import { asyncAction } from '@/store/asyncAction';
import { asyncStorage_SaveKey } from '@/utils/storage';
import type { AnimalForm } from './animalForm';
import { addOnServer, deleteOnServer, updateOnServer } from './animalRequests';
import {
  getActivitiesAlert,
  getActivitiesTracker,
  getCalvingCows,
  getHerdCounts,
} from './dashboardQueries';
import { AnimalManager } from './tableManager';

// Animals can only be added, changed and deleted online. If the server rejects the request, the
// action throws the server's message and changes nothing.

export const addAnimal = asyncAction(
  'ADD_ANIMAL',
  async (form: AnimalForm, idempotencyKey?: string) => {
    const response = await addOnServer(form, idempotencyKey);
    await asyncStorage_SaveKey(LOCAL_STORAGE_KEYS.ONBOARDING, true);
    return { ...response, animal: await AnimalManager.byServerId(response.result.id) };
  },
  { success: ({ animal }) => ({ animal }) },
);

export const updateAnimals = asyncAction('UPDATE_ANIMAL', updateOnServer);
export const deleteAnimal = asyncAction('DELETE_ANIMAL', deleteOnServer);

const storeResult = { success: <Rows>(rows: Rows) => rows };

export const getCalving = asyncAction('GET_CALVING_COWS', getCalvingCows, storeResult);
export const getActivityTracker = asyncAction(
  'GET_ACTIVITY_TRACKER',
  getActivitiesTracker,
  storeResult,
);
export const getActivityAlert = asyncAction('GET_ACTIVITY_ALERT', getActivitiesAlert, storeResult);
/** Counts the animals for the herd chart of the dashboard. */
export const filterAnimals = asyncAction('CHART_FILTER', getHerdCounts, {
  success: (response) => ({ response }),
});

import { LOCAL_STORAGE_KEYS } from '@/constants/appConstants';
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

// What screens do with animals: `await dispatch(addAnimal(form))`. A refusal fails with the back
// end's own words, and then nothing has changed.

/** Needs the back end, as `updateAnimals` and `deleteAnimal` do. */
export const addAnimal = asyncAction(
  'ADD_ANIMAL',
  async (form: AnimalForm, idempotencyKey?: string) => {
    const answer = await addOnServer(form, idempotencyKey);
    await asyncStorage_SaveKey(LOCAL_STORAGE_KEYS.ONBOARDING, true);
    return { ...answer, animal: await AnimalManager.byServerId(answer.result.id) };
  },
  { success: ({ animal }) => ({ animal }) },
);

/** By the back end's number of the animal. */
export const updateAnimals = asyncAction('UPDATE_ANIMAL', updateOnServer);
export const deleteAnimal = asyncAction('DELETE_ANIMAL', deleteOnServer);

// What fills the store for a screen.

const whole = { success: <Rows>(rows: Rows) => rows };

export const getCalving = asyncAction('GET_CALVING_COWS', getCalvingCows, whole);
export const getActivityTracker = asyncAction('GET_ACTIVITY_TRACKER', getActivitiesTracker, whole);
export const getActivityAlert = asyncAction('GET_ACTIVITY_ALERT', getActivitiesAlert, whole);
/** The herd in numbers. */
export const filterAnimals = asyncAction('CHART_FILTER', getHerdCounts, {
  success: (response) => ({ response }),
});

import { LOCAL_STORAGE_KEYS } from '@/constants/storageKeys';
import { createAsyncAction } from '@/store/asyncAction';
import { asyncStorage_SaveKey } from '@/utils/saveAndReadSettings';
import type { AnimalFormValues } from './convertAnimalFormToRequest';
import {
  addAnimalOnServer,
  deleteAnimalOnServer,
  updateAnimalOnServer,
} from './saveAnimalOnServer';
import { AnimalManager } from './tableManager';

// Animals can only be added, changed and deleted online. If the server rejects the request, the
// action throws the server's message and changes nothing.

export const addAnimal = createAsyncAction(
  'ADD_ANIMAL',
  async (form: AnimalFormValues, idempotencyKey?: string) => {
    const response = await addAnimalOnServer(form, idempotencyKey);
    await asyncStorage_SaveKey(LOCAL_STORAGE_KEYS.ONBOARDING, true);
    return { ...response, animal: await AnimalManager.byServerId(response.result.id) };
  },
  { success: ({ animal }) => ({ animal }) },
);

export const updateAnimals = createAsyncAction('UPDATE_ANIMAL', updateAnimalOnServer);
export const deleteAnimal = createAsyncAction('DELETE_ANIMAL', deleteAnimalOnServer);

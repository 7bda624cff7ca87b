import { pastures } from '@/database/tables/register';
import { api } from '@/services/api';
import type { PastureBody } from '@/services/ranchRecords';
import { asyncAction } from '@/store/asyncAction';
import { ranchList } from '../shared/ranchList';
import { sameNameAgain } from '../shared/sameNameAgain';
import { pastureDtoToModel } from './mapping';
import { pullPastures } from './pull';
import { PastureManager } from './table';

export const pastureList = ranchList({
  manager: PastureManager,
  name: pastures.name,
  row: pastureDtoToModel,
  pull: pullPastures,
  operation: 'GET_PASTURES',
  payload: (pastures) => ({ pastures }),
});

/** What the forms know of a pasture; the set-up knows no more than its name. */
export type PastureForm = Omit<PastureBody, 'description' | 'acres' | 'frontendBatchId'> &
  Partial<Pick<PastureBody, 'acres'>>;

const body = (form: PastureForm): PastureBody => ({
  description: '',
  ...form,
  acres: form.acres || null,
  pastureFrequencyId: form.pastureFrequencyId || null,
});

export const getPastures = pastureList.list;

export const addPasture = asyncAction(
  'ADD_PASTURE',
  sameNameAgain(
    ({ name }: PastureForm) => name,
    (frontendBatchId, form) =>
      pastureList.save(api.ADD_PASTURE({ ...body(form), frontendBatchId })),
  ),
  { success: (addnewPasture) => ({ addnewPasture }) },
);

/** By the back end's number, as `deletePasture` does. */
export const updatePasture = asyncAction(
  'UPDATE_PASTURE',
  (id: number, form: PastureForm) => pastureList.save(api.UPDATE_PASTURE({ id, ...body(form) })),
  { success: (updatepastures) => ({ updatepastures }) },
);

export const deletePasture = asyncAction(
  'DELETE_PASTURE',
  (id: number) => pastureList.remove(id, api.DELETE_PASTURE({ id, pastureId: id })),
  { success: (pastures) => ({ pastures }) },
);

import { pastures } from '@/database/tables/register';
import { api } from '@/services/api';
import type { PastureBody } from '@/services/ranchRecords';
import { asyncAction } from '@/store/asyncAction';
import type { Pasture } from '@/store/rows';
import type { Dispatch, State } from '@/store/store';
import { addNewFinance } from '../finance/actions';
import { ranchList } from '../shared/ranchList';
import { sameNameAgain } from '../shared/sameNameAgain';
import { ledgerEntry } from './ledger';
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

/** Every change carries one; nobody tells two changes apart by it. */
const frontendBatchId = '123123';

/** By the back end's number, as `deletePasture` does. */
export const updatePasture = asyncAction(
  'UPDATE_PASTURE',
  (id: number, form: PastureForm) =>
    pastureList.save(api.UPDATE_PASTURE({ id, ...body(form), frontendBatchId })),
  { success: (updatepastures) => ({ updatepastures }) },
);

/** Adds a pasture, or changes `before`, and books what that costs or brings. */
export const savePasture =
  (form: PastureForm, before?: Pasture) => async (dispatch: Dispatch, getState: () => State) => {
    const { ranch, userInfo } = getState().user;
    const given = { ...form, ranchId: ranch?.id };
    await dispatch(before ? updatePasture(before.sv_id as number, given) : addPasture(given));
    const entry = ledgerEntry(form, before, userInfo?.fullName);
    if (!entry) return;
    // The pasture is saved: saying that it failed would have it added again.
    await dispatch(addNewFinance(entry)).catch((error) =>
      console.log('The cost of a pasture could not be booked', error),
    );
  };

export const deletePasture = asyncAction(
  'DELETE_PASTURE',
  (id: number) => pastureList.remove(id, api.DELETE_PASTURE({ id, pastureId: id })),
  { success: (pastures) => ({ pastures }) },
);

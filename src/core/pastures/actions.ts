import { pastures } from '@/database/tables/ranch';
import { t } from '@/localization/i18n';
import { api } from '@/services/api';
import type { PastureBody } from '@/services/ranchApiTypes';
import { asyncAction } from '@/store/asyncAction';
import type { Pasture } from '@/store/rows';
import type { Dispatch, State } from '@/store/store';
import { changedFields } from '@/utils/mergeChanges';
import { addFinanceRecord } from '../finance/addFinanceRecord';
import type { NewFinance } from '../finance/mapping';
import { createServerOwnedList } from '../shared/serverOwnedList';
import { showThenRefresh } from '../shared/showThenRefresh';
import { NotStored } from '../shared/storeAccepted';
import { pastureDtoToModel } from './mapping';
import { financeRecordOfPasture } from './pastureFinance';
import { pullPastures } from './pull';
import { PastureManager } from './tableManager';

/** What the forms know of a pasture; the set-up knows no more than its name. */
export type PastureForm = Omit<PastureBody, 'description' | 'acres' | 'frontendBatchId'> &
  Partial<Pick<PastureBody, 'description' | 'acres'>> & {
    /** What it costs or brings from now on; both are stored in one write. */
    money?: NewFinance;
  };

/** Every change carries one; nobody tells two changes apart by it. */
const frontendBatchId = '123123';

const pastureForm = (pasture: Pasture): PastureForm => ({
  name: pasture.name ?? '',
  description: pasture.description ?? '',
  ranchId: Number(pasture.ranch_id) || undefined,
  acres: pasture.acres,
  cost: pasture.cost,
  paymentDate: pasture.paymentDate,
  pastureFrequencyId: pasture.pastureFrequencyId,
  pastureOwnershipId: pasture.pastureOwnershipId,
  centralLat: pasture.centralLat,
  centralLon: pasture.centralLon,
  polygon: pasture.polygon,
});

export const pastureList = createServerOwnedList({
  manager: PastureManager,
  name: pastures.name,
  row: pastureDtoToModel,
  pull: pullPastures,
  form: pastureForm,
  change: (id, form) => api.UPDATE_PASTURE({ id, ...body(form), frontendBatchId }),
  alsoStore: async (writer, { money }) => money && addFinanceRecord(writer, money),
});

const body = ({ money, ...form }: PastureForm): PastureBody => ({
  description: '',
  ...form,
  acres: form.acres || null,
  pastureFrequencyId: form.pastureFrequencyId || null,
});

export const getPastures = showThenRefresh(pastureList, 'GET_PASTURES', (pastures) => ({
  pastures,
}));

export const addPasture = asyncAction(
  'ADD_PASTURE',
  pastureList.createAddFunction((form: PastureForm, frontendBatchId) =>
    api.ADD_PASTURE({ ...body(form), frontendBatchId }),
  ),
  { success: (addnewPasture) => ({ addnewPasture }) },
);

/** By the back end's number, as `deletePasture` does. */
export const updatePasture = asyncAction(
  'UPDATE_PASTURE',
  (id: number, changes: Partial<PastureForm>) => pastureList.change(id, changes),
  { success: (updatepastures) => ({ updatepastures }) },
);

/**
 * Adds a pasture, or changes `before` in what the form says otherwise, and books what that costs or
 * brings.
 */
export const savePasture =
  (form: Partial<PastureForm>, before?: Pasture, idempotencyKey?: string) =>
  async (dispatch: Dispatch, getState: () => State) => {
    const { ranch, userInfo } = getState().user;
    const money = financeRecordOfPasture({ ...before, ...form }, before, userInfo?.fullName);
    const saved = before
      ? dispatch(
          updatePasture(before.sv_id as number, {
            ...changedFields(pastureForm(before), form),
            money,
          }),
        )
      : dispatch(addPasture({ name: '', ...form, money, ranchId: ranch?.id }, idempotencyKey));
    await saved.catch((failure) => {
      throw money && failure instanceof NotStored ? new NotStored(t('COST_NOT_BOOKED')) : failure;
    });
  };

export const deletePasture = asyncAction(
  'DELETE_PASTURE',
  (id: number) => pastureList.remove(id, api.DELETE_PASTURE({ id, pastureId: id })),
  { success: (pastures) => ({ pastures }) },
);

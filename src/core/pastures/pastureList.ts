import { pastures } from '@/database/tables/animalsAndRanch';
import { t } from '@/localization/i18n';
import { api } from '@/services/api';
import type { PastureBody, PastureRecord } from '@/services/ranchApiTypes';
import { createAsyncAction } from '@/store/asyncAction';
import type { Pasture } from '@/store/recordTypes';
import type { Dispatch, State } from '@/store/store';
import { addFinanceRecord } from '../finance/financeRecords';
import type { NewFinanceRecord } from '../finance/mapping';
import { createListEditedOnline } from '../shared/createListEditedOnline';
import { createUnpagedChangesPull } from '../shared/pullUnpaged';
import { toNamedRecordColumns } from '../shared/serverRecordsToRows';
import { showListThenRefresh } from '../shared/showListThenRefresh';
import { AcceptedChangeNotStored } from '../shared/storeAcceptedChange';
import { createFinanceRecordOfPasture } from './financeRecordOfPasture';
import { PastureManager } from './tableManager';

const pastureDtoToModel = (record: PastureRecord) => ({
  ...toNamedRecordColumns(record),
  ranch_id: String(record.ranch?.id ?? ''),
  animal_count: record.animal_count,
  acres: String(record.acres ?? ''),
  administratedBy: record.administratedBy,
  cost: record.cost,
  pastureFrequencyId: record.pastureFrequencyId,
  pastureOwnershipId: record.pastureOwnershipId,
  paymentDate: record.paymentDate,
  centralLat: record.centralLat,
  centralLon: record.centralLon,
  polygon: record.polygon,
  isDeleted: record.isDeleted === true,
});

const pullPastures = createUnpagedChangesPull(PastureManager, api.PASTURES, pastureDtoToModel);

/**
 * The values of a pasture form. When a user sets up a new ranch, the form only asks for the
 * pasture's name.
 */
export type PastureToSave = Omit<PastureBody, 'description' | 'acres' | 'frontendBatchId'> &
  Partial<Pick<PastureBody, 'description' | 'acres'>> & {
    /**
     * The income or expense that results from the pasture's rent or price. It is stored in the same
     * transaction as the pasture.
     */
    money?: NewFinanceRecord;
  };

/**
 * The server requires a `frontendBatchId` in each update of a pasture, but does not use it as an
 * idempotency key.
 */
const UPDATE_BATCH_ID = '123123';

const toPastureForm = (
  pasture: Pasture,
): PastureToSave & Record<Exclude<keyof PastureToSave, 'money'>, unknown> => ({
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

export const pastureList = createListEditedOnline({
  manager: PastureManager,
  name: pastures.name,
  toRow: pastureDtoToModel,
  pull: pullPastures,
  toForm: toPastureForm,
  change: (id, form) =>
    api.UPDATE_PASTURE({ id, ...toPastureBody(form), frontendBatchId: UPDATE_BATCH_ID }),
  alsoStore: async (writer, { money }) => money && addFinanceRecord(writer, money),
});

const toPastureBody = ({ money, ...form }: PastureToSave): PastureBody => ({
  description: '',
  ...form,
  acres: form.acres || null,
  pastureFrequencyId: form.pastureFrequencyId || null,
});

export const addPasture = createAsyncAction(
  'ADD_PASTURE',
  pastureList.createAddFunction((form: PastureToSave, frontendBatchId) =>
    api.ADD_PASTURE({ ...toPastureBody(form), frontendBatchId }),
  ),
  { success: (addnewPasture) => ({ addnewPasture }) },
);

export const updatePasture = createAsyncAction(
  'UPDATE_PASTURE',
  (serverId: number, changes: Partial<PastureToSave>) => pastureList.change(serverId, changes),
  { success: (updatepastures) => ({ updatepastures }) },
);

/**
 * Adds a pasture, or updates the given fields of the pasture `before`. Also adds a finance record if
 * the pasture's rent or price is new.
 */
export const savePasture =
  (form: Partial<PastureToSave>, before?: Pasture, idempotencyKey?: string) =>
  async (dispatch: Dispatch, getState: () => State) => {
    const { ranch, userInfo } = getState().user;
    const money = createFinanceRecordOfPasture({ ...before, ...form }, before, userInfo?.fullName);
    const saving = before
      ? dispatch(
          updatePasture(before.sv_id as number, {
            ...form,
            ranchId: ranch?.id,
            money,
          }),
        )
      : dispatch(addPasture({ name: '', ...form, money, ranchId: ranch?.id }, idempotencyKey));
    await saving.catch((error) => {
      throw money && error instanceof AcceptedChangeNotStored
        ? new AcceptedChangeNotStored(t('COST_NOT_BOOKED'))
        : error;
    });
  };

export const deletePasture = createAsyncAction(
  'DELETE_PASTURE',
  (id: number) => pastureList.remove(id, api.DELETE_PASTURE({ id, pastureId: id })),
  { success: (pastures) => ({ pastures }) },
);

export const getPastures = showListThenRefresh(pastureList, 'GET_PASTURES', (pastures) => ({
  pastures,
}));

import { ROLE } from '@/constants/userRolesAndPermissions';
import { workers } from '@/database/tables/animalsAndRanch';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import type { NewWorker, WorkerBody, WorkerRecord } from '@/services/ranchApiTypes';
import { createAsyncAction } from '@/store/asyncAction';
import { shareNextRun } from '@/utils/promises';
import { createListEditedOnline } from '../shared/createListEditedOnline';
import { pullChangesByPage } from '../shared/pullChangesByPage';
import { mapSkippingErrors, toCommonColumns } from '../shared/serverRecordsToRows';
import { showListThenRefresh } from '../shared/showListThenRefresh';
import { WorkerManager } from './tableManager';

const ENGLISH = 1;

const workerMapDTOTOModel = (record: WorkerRecord) => ({
  ...toCommonColumns(record),
  fullName: record.fullName,
  email: record.email,
  languageId: record.languageId || ENGLISH,
  languageLocale: record.languageLocale,
  cellNumber: record.cellNumber ?? '',
  phoneNumber: record.phoneNumber ?? '',
  animalCount: record.animalCount,
  isActive: record.isActive,
  roleId: record.roleId || ROLE.WORKER,
  roleName: record.roleName,
  isEmailVerified: record.isEmailVerified,
  isDeleted: record.isDeleted,
});

/** Pulls the workers of the ranch and the owner of the ranch. */
const pullWorkers = shareNextRun(() =>
  pullChangesByPage({
    key: 'workers',
    watermarkIsServerTime: true,
    request: api.GET_WORKER,
    items: ({ users }) => users,
    store: (writer, records) =>
      WorkerManager.storePulled(writer, mapSkippingErrors(records, workerMapDTOTOModel)),
  }),
);

export const workerList = createListEditedOnline({
  manager: WorkerManager,
  name: workers.fullName,
  toRow: workerMapDTOTOModel,
  pull: pullWorkers,
  toForm: ({ fullName, email, isActive }) => ({
    fullName: fullName ?? '',
    email: email ?? '',
    status: Boolean(isActive),
  }),
  change: (userId, worker) => api.EDIT_WORKER({ userId, ...worker, password: null }),
  includeDeleted: true,
});

/** Adds a worker, to whom the server sends an invitation by e-mail. */
export const addWorker = createAsyncAction(
  'ADD_WORKER',
  workerList.createAddFunction(
    async (worker: Pick<NewWorker, 'fullName' | 'email'>, frontendBatchId) => {
      const invitation = { ...worker, role: ROLE.WORKER, languageId: 1, frontendBatchId };
      const response = await api.ADD_WORKER(invitation);
      return requireSuccess(response, response.message);
    },
  ),
  { success: (addNewWorker) => ({ addNewWorker }) },
);

export const updateWorker = createAsyncAction(
  'UPDATE_WORKER',
  (id: number, worker: Partial<Pick<WorkerBody, 'fullName' | 'email'>>) =>
    workerList.change(id, worker),
  { success: (updatedWorker) => ({ updatedWorker }) },
);

/** Sends the invitation e-mail to a worker again. */
export const resendWorkerInvite = createAsyncAction(
  'RESEND_WORKER_INVITE',
  async (userId: number) => {
    requireSuccess(await api.RESEND_WORKER_INVITE({ userId }));
  },
);

/**
 * Deletes a worker. The server identifies the worker by e-mail address, and the local database by
 * server id.
 */
export const deleteWorker = createAsyncAction(
  'DELETE_WORKER',
  ({ email, sv_id }: { email: string; sv_id: number }) =>
    workerList.remove(sv_id, api.DELETE_WORKER({ email })),
  { success: (workers) => ({ workers }) },
);

export const getWorker = showListThenRefresh(workerList, 'GET_WORKER', (data) => ({ data }));

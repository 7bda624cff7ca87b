import { ROLE } from '@/constants/userRoleIds';
import type { WorkerRecord } from '@/services/ranchApiTypes';
import { toCommonColumns } from '../shared/serverFieldsToColumns';

const ENGLISH = 1;

export const workerMapDTOTOModel = (record: WorkerRecord) => ({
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

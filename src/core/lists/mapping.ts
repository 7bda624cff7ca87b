import type { ListKind } from '@/constants/choiceLists';
import type { ListRecord, ListValueRecord, ListValueSearch } from '@/services/ranchApiTypes';
import { toNamedRecordColumns } from '../shared/serverRecordsToRows';

export const toListValueRow = (entityType: ListKind, value: ListValueRecord) => ({
  ...toNamedRecordColumns(value),
  entityType,
  specieId: value.specieId,
  isEditable: Number(value.isEditable),
  isDelete: Number(value.isDeleted),
  isUpdate: 0,
});

/**
 * Converts values of choice lists, such as breeds, from the server's format to database rows. Skips
 * values without a server id, because they could not be identified.
 */
export const toListValueRows = ({ enumKey, enumValues }: ListRecord) =>
  (enumValues ?? []).filter(({ id }) => id).map((value) => toListValueRow(enumKey, value));

/**
 * Returns the request fields with which the server finds a list value by name, or creates it. The
 * server does not find deleted values.
 */
export const toFindOrAddListValueRequest = (kind: ListKind, name: string): ListValueSearch => ({
  search: name,
  includeDeleted: false,
  enums: [kind],
  specieId: 0,
});

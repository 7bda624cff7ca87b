import type { ListKind } from '@/constants/listKinds';
import type { ListRecord, ListValueRecord, ListValueSearch } from '@/services/ranchApiTypes';
import { toNamedRecordColumns } from '../shared/recordColumns';

export const toListValueRow = (entityType: ListKind, value: ListValueRecord) => ({
  ...toNamedRecordColumns(value),
  entityType,
  specieId: value.specieId,
  isEditable: Number(value.isEditable),
  isDelete: Number(value.isDeleted),
  isUpdate: 0,
});

/**
 * Converts the values of a list. Skips values without a server id, because they could not be
 * identified.
 */
export const toListValueRows = ({ enumKey, enumValues }: ListRecord) =>
  enumValues.filter(({ id }) => id).map((value) => toListValueRow(enumKey, value));

/**
 * Request fields that make the server find a list value by name, or create it. Deleted values are not
 * found.
 */
export const findOrCreateRequest = (kind: ListKind, name: string): ListValueSearch => ({
  search: name,
  includeDeleted: false,
  enums: [kind],
  specieId: 0,
});

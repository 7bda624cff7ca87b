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

/** Values without a number could never be told from one another. */
export const toListValueRows = ({ enumKey, enumValues }: ListRecord) =>
  enumValues.filter(({ id }) => id).map((value) => toListValueRow(enumKey, value));

/** Asks for the value of that name; one that was deleted would be in no list, so another is made. */
export const findOrCreateRequest = (kind: ListKind, name: string): ListValueSearch => ({
  search: name,
  includeDeleted: false,
  enums: [kind],
  specieId: 0,
});

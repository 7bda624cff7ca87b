import type { ListKind } from '@/constants/listKinds';
import type { ListRecord, ListValueRecord, ListValueSearch } from '@/services/ranchApiTypes';
import { namedRecordColumns } from '../shared/recordColumns';

export const listValue = (entityType: ListKind, value: ListValueRecord) => ({
  ...namedRecordColumns(value),
  entityType,
  specieId: value.specieId,
  isEditable: Number(value.isEditable),
  isDelete: Number(value.isDeleted),
  isUpdate: 0,
});

/** Values without a number could never be told from one another. */
export const listValues = ({ enumKey, enumValues }: ListRecord) =>
  enumValues.filter(({ id }) => id).map((value) => listValue(enumKey, value));

/** Asks for the value of that name; one that was deleted would be in no list, so another is made. */
export const findOrCreateValue = (kind: ListKind, name: string): ListValueSearch => ({
  search: name,
  includeDeleted: false,
  enums: [kind],
  specieId: 0,
});

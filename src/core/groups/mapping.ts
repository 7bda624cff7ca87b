import type { GroupRecord } from '@/services/ranchRecords';
import { describedRow } from '../shared/described';

/** A record that says nothing about its deletion leaves a group hidden that was deleted here. */
export const groupRow = ({ isDeleted, ...record }: GroupRecord) => ({
  ...describedRow(record),
  ...(isDeleted !== undefined && { isDeleted }),
});

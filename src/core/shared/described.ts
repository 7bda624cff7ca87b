import type { DescribedRecord } from '@/services/ranchRecords';
import type { Stamped } from '@/services/records';
import { readStamp } from '@/utils/dates';

const time = (stamp: string | null) => (stamp ? readStamp(stamp).getTime() : Date.now());

/** What every record of the back end has, as columns. */
export const identity = ({ id, createdOn, modifiedOn }: Stamped) => ({
  sv_id: id,
  created_at: time(createdOn),
  updated_at: time(modifiedOn),
});

/** A record that is little more than its name. */
export const describedRow = (record: DescribedRecord) => ({
  ...identity(record),
  name: record.name,
  description: record.description,
});

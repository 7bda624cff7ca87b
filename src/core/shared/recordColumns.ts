import type { Timestamps } from '@/services/apiTypes';
import type { DescribedRecord } from '@/services/ranchApiTypes';
import { parseServerTime } from '@/utils/dates';

const time = (stamp: string | null) => (stamp ? parseServerTime(stamp).getTime() : Date.now());

/** What every record of the back end has, as columns. */
export const toCommonColumns = ({ id, createdOn, modifiedOn }: Timestamps) => ({
  sv_id: id,
  created_at: time(createdOn),
  updated_at: time(modifiedOn),
});

/** A record that is little more than its name. */
export const toNamedRecordColumns = (record: DescribedRecord) => ({
  ...toCommonColumns(record),
  name: record.name,
  description: record.description,
});

import type { Timestamps } from '@/services/apiTypes';
import type { DescribedRecord } from '@/services/ranchApiTypes';
import { parseServerTime } from '@/utils/parseDates';

const milliseconds = (timestamp: string | null | undefined) =>
  timestamp ? parseServerTime(timestamp).getTime() : Date.now();

/** Converts the fields that all of the server's records have in common to database columns. */
export const toCommonColumns = ({ id, createdOn, modifiedOn }: Timestamps) => ({
  sv_id: id,
  created_at: milliseconds(createdOn),
  updated_at: milliseconds(modifiedOn),
});

export const toNamedRecordColumns = (record: DescribedRecord) => ({
  ...toCommonColumns(record),
  name: record.name,
  description: record.description,
});

/**
 * Converts records from the server to database rows. Skips records for which `map` throws, so that
 * one malformed record does not stop a sync. Servers may leave out a list without records.
 */
export function mapSkippingErrors<Record, Row>(
  records: Record[] | null | undefined,
  map: (record: Record) => Row,
): Row[] {
  const rows: Row[] = [];
  for (const record of records ?? []) {
    try {
      rows.push(map(record));
    } catch (error) {
      console.warn('A record from the server could not be read', record, error);
    }
  }
  return rows;
}

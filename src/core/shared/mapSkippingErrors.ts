/**
 * Converts records from the server to database rows. Skips records for which `map` throws, so that
 * one malformed record does not stop a sync.
 */
export function mapSkippingErrors<Record, Row>(
  records: Record[],
  map: (record: Record) => Row,
): Row[] {
  const rows: Row[] = [];
  for (const record of records) {
    try {
      rows.push(map(record));
    } catch (error) {
      console.warn('A record from the server could not be read', record, error);
    }
  }
  return rows;
}

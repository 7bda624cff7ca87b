/** Maps what can be read; one bad record is told in the log and holds back no other. */
export function mapSkippingErrors<Record, Row>(
  records: Record[],
  map: (record: Record) => Row,
): Row[] {
  const rows: Row[] = [];
  for (const record of records) {
    try {
      rows.push(map(record));
    } catch (error) {
      console.warn('A record of the back end could not be read', record, error);
    }
  }
  return rows;
}

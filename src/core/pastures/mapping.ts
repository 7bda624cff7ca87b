import type { PastureRecord } from '@/services/ranchRecords';
import { describedRow } from '../shared/described';

export const pastureDtoToModel = (record: PastureRecord) => ({
  ...describedRow(record),
  ranch_id: String(record.ranch?.id ?? ''),
  animal_count: record.animal_count,
  acres: String(record.acres ?? ''),
  administratedBy: record.administratedBy,
  cost: record.cost,
  pastureFrequencyId: record.pastureFrequencyId,
  pastureOwnershipId: record.pastureOwnershipId,
  paymentDate: record.paymentDate,
  centralLat: record.centralLat,
  centralLon: record.centralLon,
  polygon: record.polygon,
  isDeleted: record.isDeleted === true,
});

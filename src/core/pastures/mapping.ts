import type { PastureRecord } from '@/services/ranchApiTypes';
import { toNamedRecordColumns } from '../shared/serverFieldsToColumns';

export const pastureDtoToModel = (record: PastureRecord) => ({
  ...toNamedRecordColumns(record),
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

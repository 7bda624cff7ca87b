import type { NewRow, Row } from '@/database/tableManager';
import type { IdAndName } from '@/database/tables/jsonTypes';
import type { animal } from '@/database/tables/ranch';
import type { AnimalBody, AnimalRecord } from '@/services/apiRecords';
import { type DateValue, getDate, getOnlyDate, parseServerTime } from '@/utils/dates';
import { parseJsonOr } from '@/utils/parseJsonOr';

type Text = string | null | undefined;

const stamp = (text: Text) => (text ? parseServerTime(text).getTime() : Date.now());
const day = (text: Text) => (text ? getDate(text).getTime() : null);

/** A record of the back end as a row of the register; one without an `id` was made on this phone. */
export function AnimalMapDTOTOModel(record: Partial<AnimalRecord>): NewRow<typeof animal> {
  const groups = record.cattleGroups ?? [];
  const causes = record.deathCauses ?? [];
  return {
    visualId: record.visualId ?? '',
    eid: record.eid || '',
    pasture: record.pasture || '',
    pastureId: record.pastureId || 0,
    animalType: record.animalType || '',
    animalTypeId: record.animalTypeId || 0,
    animalGender: record.animalGender || '',
    animalGenderId: record.animalGenderId || 0,
    color: record.color || '',
    colorCode: record.colorCode || '',
    colorId: record.colorId || 0,
    animalStatus: record.animalStatus || '',
    animalStatusId: record.animalStatusId || 0,
    ranch: record.ranch || '',
    ranchId: record.ranchId || 0,
    serialNumber: record.serialNumber || 0,
    breed: record.breed || '',
    breedId: record.breedId || 0,
    animalConceptionType: record.animalConceptionType || '',
    animalConceptionTypeId: record.animalConceptionTypeId || 0,
    animalOwnershipType: record.animalOwnershipType || '',
    animalOwnershipTypeId: record.animalOwnershipTypeId || 0,
    birthDate: day(record.birthDate),
    weaningDate: day(record.weaningDate),
    yearlingDate: day(record.yearlingDate),
    castrationDate: day(record.castrationDate),
    deathCauseDate: day(record.deathCauseDate),
    deathCauseId: record.deathCauseId || causes[0]?.id || 0,
    deathCauseName: record.deathCauseName || causes[0]?.name || '',
    breedStatusId: record.breedStatusId || 0,
    breedStatusName: record.breedStatusName || '',
    purchaseDate: record.purchaseDate ? getOnlyDate(record.purchaseDate) : '',
    weight: record.weight || 0,
    birthWeight: record.birthWeight || 0,
    weaningWeight: record.weaningWeight || 0,
    yearlingWeight: record.yearlingWeight || 0,
    deathCauses: causes.length ? JSON.stringify(causes) : '',
    deathCauseIds: causes.map(({ id }) => id),
    castrationTypeId: record.castrationTypeId || 0,
    purchasePrice: Number(record.purchasePrice) || 0,
    cattleGroups: groups.length ? JSON.stringify(groups) : '',
    cattleGroupId: groups[0]?.id ?? 0,
    multiGroupIds: groups.map(({ id }) => id),
    multiGroupNames: groups.map(({ name }) => name),
    ownersName: record.ownersName ?? '',
    sireVisualId: record.sireName || '',
    damVisualId: record.damName || '',
    sv_id: record.id ?? 0,
    isDeleted: record.isDeleted === true,
    created_at: stamp(record.createdOn),
    updated_at: stamp(record.modifiedOn),
    damId: record.damId || 0,
    sireId: record.sireId || 0,
    expectedCalvingDate: day(record.expectedCalvingDate),
    name: record.name || '',
    notes: record.notes || '',
    media: record.media ?? [],
    purchaseWeight: Number(record.purchaseWeight) || null,
    financeVendorId: record.financeVendorId || null,
  };
}

const sentDay = (date: DateValue) => (date ? getOnlyDate(date) : '');

/** The request that makes an animal of this phone known to the back end. */
export const MapModelToDTO = (row: Row<typeof animal>): AnimalBody => ({
  visualId: row.visualId,
  eid: row.eid,
  color: row.color,
  colorCode: row.colorCode,
  colorId: row.colorId || null,
  animalGenderId: row.animalGenderId || null,
  animalStatusId: row.animalStatusId || null,
  pastureId: row.pastureId || null,
  breedId: row.breedId || null,
  birthDate: row.birthDate ? new Date(row.birthDate).toISOString() : null,
  animalConceptionTypeId: row.animalConceptionTypeId || '',
  sireId: row.sireId || null,
  damId: row.damId || null,
  birthWeight: row.birthWeight || null,
  animalTypeId: row.animalTypeId || null,
  weaningDate: sentDay(row.weaningDate),
  weaningWeight: row.weaningWeight || null,
  yearlingDate: sentDay(row.yearlingDate),
  castrationDate: sentDay(row.castrationDate),
  weight: row.weight || null,
  yearlingWeight: row.yearlingWeight || null,
  animalOwnershipTypeId: row.animalOwnershipTypeId || null,
  cattleGroupIds: parseJsonOr<IdAndName[]>(row.cattleGroups, []).map(({ id }) => id),
  deathDate: sentDay(row.deathCauseDate),
  DeathCauseId: row.deathCauseId,
  castrationTypeId: row.castrationTypeId,
  purchaseDate: sentDay(row.purchaseDate),
  purchasePrice: row.purchasePrice || null,
  ownersName: row.ownersName,
  breedStatusId: row.breedStatusId,
  frontendBatchId: row.id,
  expectedCalvingDate: sentDay(row.expectedCalvingDate),
  name: row.name ?? '',
  notes: row.notes ?? '',
  media: row.media ?? [],
});

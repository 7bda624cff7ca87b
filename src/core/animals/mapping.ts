import { getColumnDefault } from '@/database/tableDefinitionSql';
import type { NewRow, Row } from '@/database/tableManager';
import { animal, animalColumnsFromServer } from '@/database/tables/animalsAndRanch';
import type { IdAndName } from '@/database/tables/jsonColumnTypes';
import type { AnimalBody, AnimalRecord } from '@/services/apiTypes';
import { getOnlyDate } from '@/utils/formatDatesForServer';
import { getDate } from '@/utils/noonOfDay';
import { type DateValue, parseServerTime } from '@/utils/parseDates';
import { parseJsonOr } from '@/utils/parseJsonOr';
import { typedKeys } from '@/utils/typedKeys';

type OptionalText = string | null | undefined;

const toTimestamp = (text: OptionalText) => (text ? parseServerTime(text).getTime() : Date.now());
const toNoon = (text: OptionalText) => (text ? getDate(text).getTime() : null);

const fieldNames = typedKeys(animalColumnsFromServer);
const emptyFields = Object.fromEntries(
  fieldNames.map((name) => [name, getColumnDefault(animal[name])]),
);

/**
 * Converts an animal in the server's format to a database row. A record without an `id` is a
 * newborn calf that was recorded on this device.
 */
export function AnimalMapDTOTOModel(record: Partial<AnimalRecord>): NewRow<typeof animal> {
  const groups = record.cattleGroups ?? [];
  const causes = record.deathCauses ?? [];
  const row: NewRow<typeof animal> = {
    ...emptyFields,
    birthDate: toNoon(record.birthDate),
    weaningDate: toNoon(record.weaningDate),
    yearlingDate: toNoon(record.yearlingDate),
    castrationDate: toNoon(record.castrationDate),
    deathCauseDate: toNoon(record.deathCauseDate),
    deathCauseId: record.deathCauseId || causes[0]?.id || 0,
    deathCauseName: record.deathCauseName || causes[0]?.name || '',
    purchaseDate: record.purchaseDate ? getOnlyDate(record.purchaseDate) : '',
    deathCauses: causes.length ? JSON.stringify(causes) : '',
    deathCauseIds: causes.map(({ id }) => id),
    purchasePrice: Number(record.purchasePrice) || 0,
    cattleGroups: groups.length ? JSON.stringify(groups) : '',
    cattleGroupId: groups[0]?.id ?? 0,
    multiGroupIds: groups.map(({ id }) => id),
    multiGroupNames: groups.map(({ name }) => name),
    sireVisualId: record.sireName || '',
    damVisualId: record.damName || '',
    sv_id: record.id ?? 0,
    isDeleted: record.isDeleted === true,
    created_at: toTimestamp(record.createdOn),
    updated_at: toTimestamp(record.modifiedOn),
    expectedCalvingDate: toNoon(record.expectedCalvingDate),
    name: record.name || '',
    notes: record.notes || '',
    media: record.media ?? [],
    purchaseWeight: Number(record.purchaseWeight) || null,
  };
  for (const name of fieldNames) if (record[name]) row[name] = record[name] as never;
  return row;
}

const toDayText = (date: DateValue) => (date ? getOnlyDate(date) : '');

/**
 * Converts the database row of an animal that was created on this device to the request for adding
 * the animal.
 */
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
  weaningDate: toDayText(row.weaningDate),
  weaningWeight: row.weaningWeight || null,
  yearlingDate: toDayText(row.yearlingDate),
  castrationDate: toDayText(row.castrationDate),
  weight: row.weight || null,
  yearlingWeight: row.yearlingWeight || null,
  animalOwnershipTypeId: row.animalOwnershipTypeId || null,
  cattleGroupIds: parseJsonOr<IdAndName[]>(row.cattleGroups, []).map(({ id }) => id),
  deathDate: toDayText(row.deathCauseDate),
  DeathCauseId: row.deathCauseId,
  castrationTypeId: row.castrationTypeId,
  purchaseDate: toDayText(row.purchaseDate),
  purchasePrice: row.purchasePrice || null,
  ownersName: row.ownersName,
  breedStatusId: row.breedStatusId,
  frontendBatchId: row.id,
  expectedCalvingDate: toDayText(row.expectedCalvingDate),
  name: row.name ?? '',
  notes: row.notes ?? '',
  media: row.media ?? [],
});

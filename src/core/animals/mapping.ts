import { columnDefault } from '@/database/ddl';
import type { NewRow, Row } from '@/database/tableManager';
import type { IdAndName } from '@/database/tables/jsonTypes';
import { animal, animalFields } from '@/database/tables/ranch';
import type { AnimalBody, AnimalRecord } from '@/services/apiTypes';
import { type DateValue, getDate, getOnlyDate, parseServerTime } from '@/utils/dates';
import { parseJsonOr } from '@/utils/parseJsonOr';
import { typedKeys } from '@/utils/typedKeys';

type Text = string | null | undefined;

const stamp = (text: Text) => (text ? parseServerTime(text).getTime() : Date.now());
const day = (text: Text) => (text ? getDate(text).getTime() : null);

const fieldNames = typedKeys(animalFields);
const emptyFields = Object.fromEntries(
  fieldNames.map((name) => [name, columnDefault(animal[name])]),
);

/** A record of the back end as a row of the register; one without an `id` was made on this phone. */
export function AnimalMapDTOTOModel(record: Partial<AnimalRecord>): NewRow<typeof animal> {
  const groups = record.cattleGroups ?? [];
  const causes = record.deathCauses ?? [];
  const row: NewRow<typeof animal> = {
    ...emptyFields,
    birthDate: day(record.birthDate),
    weaningDate: day(record.weaningDate),
    yearlingDate: day(record.yearlingDate),
    castrationDate: day(record.castrationDate),
    deathCauseDate: day(record.deathCauseDate),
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
    created_at: stamp(record.createdOn),
    updated_at: stamp(record.modifiedOn),
    expectedCalvingDate: day(record.expectedCalvingDate),
    name: record.name || '',
    notes: record.notes || '',
    media: record.media ?? [],
    purchaseWeight: Number(record.purchaseWeight) || null,
  };
  for (const name of fieldNames) if (record[name]) row[name] = record[name] as never;
  return row;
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

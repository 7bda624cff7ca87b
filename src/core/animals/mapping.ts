import type { NewRow } from '@/database/createTableManager';
import { getColumnDefault } from '@/database/tableDefinitionSql';
import { animal, animalColumnsFromServer } from '@/database/tables/animalsAndRanch';
import type { AnimalRecord } from '@/services/apiTypes';
import { getDate } from '@/utils/dateArithmetic';
import { getOnlyDate } from '@/utils/formatDatesForServer';
import { typedKeys } from '@/utils/objectsAndLists';
import { parseServerTime } from '@/utils/parseDates';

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

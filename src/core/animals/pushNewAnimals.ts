import { and, eq, getTableColumns, inArray, ne, or } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { Row } from '@/database/createTableManager';
import { database, type Writer } from '@/database/database';
import { tables } from '@/database/schema';
import { animal } from '@/database/tables/animalsAndRanch';
import type { IdAndName } from '@/database/tables/jsonColumnContents';
import { api } from '@/services/api';
import type { AnimalBody } from '@/services/apiTypes';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { getOnlyDate } from '@/utils/formatDatesForServer';
import type { DateValue } from '@/utils/parseDates';
import { parseJsonOr } from '@/utils/texts';
import { reapplyUnsentActivities } from '../activities/reapplyUnsentActivities';
import { createPush } from '../shared/createPush';
import { findServerIds, NO_SERVER_ID } from '../shared/serverIds';
import { AnimalMapDTOTOModel } from './mapping';
import { AnimalManager } from './tableManager';

const toDayText = (date: DateValue) => (date ? getOnlyDate(date) : '');

/**
 * Converts the database row of an animal that was created on this device to the request for adding
 * the animal.
 */
const MapModelToDTO = (row: Row<typeof animal>): AnimalBody => ({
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

/**
 * All columns in which tables refer to an animal: one for its local id and one for its server id.
 */
const animalReferences = [...tables.values()].flatMap((table) => {
  const columns = getTableColumns(table);
  return [
    { local: 'animalLocalId', server: 'animalId' },
    { local: 'entityLocalId', server: 'entityId' },
  ]
    .filter(({ local }) => local in columns)
    .map((names) => ({ table, columns, ...names }));
});

/**
 * Stores the new server id of an animal in all rows that refer to the animal. If the response to an
 * earlier push was lost, a pull may have inserted the animal a second time. `storeServerIds`
 * deletes this duplicate, so rows that refer to the duplicate are changed to refer to the remaining
 * row.
 */
async function updateReferences(writer: Writer, id: string, serverId: number): Promise<void> {
  const duplicates = await AnimalManager.where(
    and(eq(animal.sv_id, serverId), ne(animal.id, id)),
    writer,
  );
  const duplicateIds = duplicates.map((duplicate) => duplicate.id);
  for (const { table, columns, local, server } of animalReferences) {
    const column = columns[local] as SQLiteColumn;
    // Only unsent rows need the new server id: rows that were already sent contain it.
    const isUnsent = columns.sv_id && eq(columns.sv_id, 0);
    await writer
      .update(table)
      .set({ [local]: id, [server]: serverId })
      .where(
        or(
          and(eq(column, id), isUnsent),
          duplicateIds.length > 0 ? inArray(column, duplicateIds) : undefined,
        ),
      );
  }
}

/**
 * Returns the server ids of the records to which an animal refers by local id, such as its dam.
 * Returns `undefined` while one of these records has no server id.
 */
async function resolveLocalReferences({ namedHere }: Row<typeof animal>) {
  const localIds = Object.entries(namedHere ?? {});
  const serverIds = await findServerIds(localIds.map(([, id]) => id));
  if ([...serverIds.values()].includes(NO_SERVER_ID)) return undefined;
  return Object.fromEntries(localIds.map(([column, id]) => [column, serverIds.get(id) ?? 0]));
}

/** Pushes the animals that were added on this device, such as new calves. */
export const newAnimalPush = {
  push: createPush({
    name: 'animals',
    describe: ({ visualId }) => ({ what: 'ANIMAL', which: [visualId ?? ''] }),
    pending: () => AnimalManager.pending(),
    async send(row) {
      const serverIds = await resolveLocalReferences(row);
      if (!serverIds) return undefined;
      // If the server refuses the animal, its form needs the server ids, for example of its breed.
      const resolved = { ...serverIds, namedHere: null };
      await database.write((writer) =>
        AnimalManager.updateEach(writer, [{ ...resolved, id: row.id }]),
      );
      const { result } = requireSuccess(
        await api.ADD_ANIMAL(MapModelToDTO({ ...row, ...resolved })),
      );
      const columns = AnimalMapDTOTOModel(result);
      return async (writer) => {
        await updateReferences(writer, row.id, result.id);
        await AnimalManager.storeServerIds(writer, [{ ...columns, id: row.id, sv_id: result.id }]);
        await reapplyUnsentActivities(writer, [result.id]);
      };
    },
  }),
  unsent: () => AnimalManager.pending(),
};

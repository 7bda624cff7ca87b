import { and, eq, getTableColumns, inArray, ne, or } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { Writer } from '@/database/database';
import { tables } from '@/database/schema';
import type { Row } from '@/database/tableManager';
import { animal } from '@/database/tables/animalsAndRanch';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { reapplyUnsentActivities } from '../activities/reapplyUnsentActivities';
import { createPush } from '../shared/createPush';
import { findServerIds, NO_SERVER_ID } from '../shared/serverIds';
import { AnimalMapDTOTOModel, MapModelToDTO } from './mapping';
import { AnimalManager } from './tableManager';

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
export const animalPush = {
  push: createPush({
    name: 'animals',
    describe: ({ visualId }) => ({ what: 'ANIMAL', which: [visualId ?? ''] }),
    pending: () => AnimalManager.pending(),
    async send(row) {
      const serverIds = await resolveLocalReferences(row);
      if (!serverIds) return undefined;
      const { result } = requireSuccess(
        await api.ADD_ANIMAL(MapModelToDTO({ ...row, ...serverIds })),
      );
      const columns = AnimalMapDTOTOModel(result);
      return async (writer) => {
        await updateReferences(writer, row.id, result.id);
        await AnimalManager.storeServerIds(writer, [
          { ...columns, namedHere: null, id: row.id, sv_id: result.id },
        ]);
        await reapplyUnsentActivities(writer, [result.id]);
      };
    },
  }),
  unsent: () => AnimalManager.pending(),
};

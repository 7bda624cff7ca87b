import { and, eq, getTableColumns, inArray, ne, or } from 'drizzle-orm';
import type { SQLiteColumn } from 'drizzle-orm/sqlite-core';
import type { Writer } from '@/database/database';
import { tables } from '@/database/schema';
import type { Row } from '@/database/tableManager';
import { animal } from '@/database/tables/ranch';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelope';
import { reapplyUnsentActivities } from '../activities/reapplyUnsentActivities';
import { pushPending } from '../shared/pushPending';
import { findServerIds, NO_SERVER_ID } from '../shared/serverIds';
import { AnimalMapDTOTOModel, MapModelToDTO } from './mapping';
import { AnimalManager } from './tableManager';

/** Where records name an animal: by its local id, and beside it by the back end's number. */
const mentions = [...tables.values()].flatMap((table) => {
  const columns = getTableColumns(table);
  return [
    { local: 'animalLocalId', server: 'animalId' },
    { local: 'entityLocalId', server: 'entityId' },
  ]
    .filter(({ local }) => local in columns)
    .map((names) => ({ table, columns, ...names }));
});

/**
 * Tells what names the animal its number. After a lost answer a pull has brought the animal as a row
 * of its own, and somebody may have worked with that one: it goes, and what names it shall name the
 * first.
 */
async function tellNumber(writer: Writer, id: string, serverId: number): Promise<void> {
  const twins = await AnimalManager.where(
    and(eq(animal.sv_id, serverId), ne(animal.id, id)),
    writer,
  );
  const gone = twins.map((twin) => twin.id);
  for (const { table, columns, local, server } of mentions) {
    const column = columns[local] as SQLiteColumn;
    // What is sent has named the animal by its number.
    const unsent = columns.sv_id && eq(columns.sv_id, 0);
    await writer
      .update(table)
      .set({ [local]: id, [server]: serverId })
      .where(or(and(eq(column, id), unsent), gone.length > 0 ? inArray(column, gone) : undefined));
  }
}

/** What an animal has named by local ids, such as its dam; nothing while one of them waits itself. */
async function numbersIn({ namedHere }: Row<typeof animal>) {
  const names = Object.entries(namedHere ?? {});
  const numbers = await findServerIds(names.map(([, id]) => id));
  if ([...numbers.values()].includes(NO_SERVER_ID)) return undefined;
  return Object.fromEntries(names.map(([column, id]) => [column, numbers.get(id) ?? 0]));
}

/** Sends the animals that were born on this phone. */
export const animalPush = {
  push: pushPending({
    name: 'animals',
    describe: ({ visualId }) => ({ what: 'ANIMAL', which: [visualId ?? ''] }),
    pending: () => AnimalManager.pending(),
    async send(row) {
      const numbers = await numbersIn(row);
      if (!numbers) return undefined;
      const { result } = requireSuccess(
        await api.ADD_ANIMAL(MapModelToDTO({ ...row, ...numbers })),
      );
      const known = AnimalMapDTOTOModel(result);
      return async (writer) => {
        await tellNumber(writer, row.id, result.id);
        await AnimalManager.storeServerIds(writer, [
          { ...known, namedHere: null, id: row.id, sv_id: result.id },
        ]);
        await reapplyUnsentActivities(writer, [result.id]);
      };
    },
  }),
  unsent: () => AnimalManager.pending(),
};

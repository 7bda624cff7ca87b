import { and, eq, inArray } from 'drizzle-orm';
import { activityKinds, findActivityKindById } from '@/constants/activityKinds';
import type { createTableManager, NewRow, Row } from '@/database/createTableManager';
import type { Writer } from '@/database/database';
import { api } from '@/services/api';
import type { AcceptedActivity } from '@/services/apiTypes';
import { OutcomeUnknownError, requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { groupBy } from '@/utils/objectsAndLists';
import { refetchAnimalsInNextPull } from '../../animals/refetchAnimalsInNextPull';
import { AnimalManager } from '../../animals/tableManager';
import { createPush } from '../../shared/createPush';
import { findServerIds, NO_SERVER_ID, type ServerIdLookup } from '../../shared/serverIds';
import { BatchManager } from '../activityBatches';
import type {
  ActivityKindDefinition,
  ActivityRowToSend,
  ActivityTable,
  AnyActivity,
} from './activityKindDefinition';

/**
 * Returns a function that sends unsent activities of one kind. Each batch, which is one save of an
 * activity form, is sent in one request. Its rows then get their server ids.
 */
export function createActivityPush<Table extends ActivityTable, Saved extends AnyActivity, Own>(
  kind: ActivityKindDefinition<Table, Saved, Own>,
  manager: ReturnType<typeof createTableManager<Table>>,
) {
  const { table } = manager;

  /**
   * Returns the columns in which an activity refers to other records than its animal, with server
   * ids instead of local ids.
   */
  const resolveReferences = (row: Row<Table>, serverId: ServerIdLookup): NewRow<Table> =>
    Object.assign({}, ...(kind.references ?? []).map((reference) => reference(row, serverId)));

  const findAnimalServerId = (row: Row<Table>, serverId: ServerIdLookup) =>
    (row.animalLocalId ? serverId(row.animalLocalId as string) : undefined) ??
    ((row.animalId as number) || undefined);

  /** Returns the local ids of all records to which the activities refer. */
  function collectLocalIds(rows: Row<Table>[]): Set<string> {
    const ids = new Set<string>();
    const addId = (id: string) => {
      ids.add(id);
      return undefined;
    };
    for (const row of rows) {
      findAnimalServerId(row, addId);
      resolveReferences(row, addId);
    }
    return ids;
  }

  /**
   * Removes activities from the server's response whose server ids this device already has. If an
   * earlier response was incomplete, the server may respond with all activities that were saved
   * together, although the request contains only some of them.
   *
   * Ignores the rows that a pull has inserted after a lost response, because `storeServerIds` deletes
   * these duplicates. Only pulled rows have a creation time.
   */
  async function withoutKnownRows(writer: Writer, batch: string, accepted: AcceptedActivity[]) {
    const ids = accepted.map(({ id }) => id);
    const before = await manager.where(
      and(inArray(table.sv_id, ids), eq(table.activityBatch, batch), eq(table.created_at, 0)),
      writer,
    );
    const knownIds = new Set(before.map((row) => row.sv_id));
    return accepted.filter(({ id }) => !knownIds.has(id));
  }

  async function send([batch, rows]: [string, Row<Table>[]]) {
    const serverIds = await findServerIds(collectLocalIds(rows));
    if ([...serverIds.values()].includes(NO_SERVER_ID)) return undefined;
    const serverId = (id: string) => serverIds.get(id);
    const references = rows.map((row) => resolveReferences(row, serverId));
    const sent = rows.map(
      (row, index): ActivityRowToSend<Table> => ({
        ...row,
        ...references[index],
        animalServerId: findAnimalServerId(row, serverId),
      }),
    );

    const { result } = requireSuccess(
      await api[kind.endpoint](kind.body(sent[0] as ActivityRowToSend<Table>, sent)),
    );
    if (!result?.activites) throw new OutcomeUnknownError('The response contains no activities');
    return async (writer: Writer) => {
      await BatchManager.storeServerIds(writer, [
        { id: batch, sv_id: result.batchId, guid: result.batchName },
      ]);
      const accepted = await withoutKnownRows(writer, batch, result.activites);
      const acceptedRows = accepted.slice(0, rows.length);
      await manager.storeServerIds(
        writer,
        acceptedRows.map((activity, index) => ({
          ...references[index],
          ...kind.columnsFromResponse?.(activity),
          id: rows[index]?.id as string,
          sv_id: activity.id,
          activityBatchId: activity.activityBatchId,
        })) as never,
      );
      if (kind.changesOnAnimal) {
        const animals = rows
          .slice(0, acceptedRows.length)
          .map((row) => row.animalLocalId as string);
        await refetchAnimalsInNextPull(writer, animals);
      }
      return acceptedRows.length === rows.length;
    };
  }

  return {
    push: createPush({
      name: kind.name,
      async describe([, rows]) {
        const animals = await AnimalManager.byLocalIds(
          rows.map((row) => row.animalLocalId as string),
        );
        const which = animals.map(({ visualId }) => visualId ?? '');
        const { activityTypeId, activityType } = rows[0] as Row<Table>;
        // Activity types that this version of the app doesn't know are stored as treatments.
        const isKnown = findActivityKindById(activityTypeId as number);
        return { what: isKnown ? activityKinds[kind.name].nameKey : String(activityType), which };
      },
      async pending() {
        const rows = await manager.pending();
        if (rows.length > 0) await kind.beforeSending?.(rows);
        return [...groupBy(rows, (row) => row.activityBatch as string)];
      },
      send,
    }),

    /**
     * Replaces the local id of a list value, such as a vendor, by its server id in all unsent
     * activities of this kind.
     */
    async replaceListValueId(writer: Writer, localId: string, serverId: number): Promise<void> {
      const rows = kind.references ? await manager.pending(writer) : [];
      await manager.updateEach(
        writer,
        rows
          .filter((row) => collectLocalIds([row]).has(localId))
          .map((row) => ({
            ...resolveReferences(row, (id) => (id === localId ? serverId : undefined)),
            id: row.id as string,
          })),
      );
    },
  };
}

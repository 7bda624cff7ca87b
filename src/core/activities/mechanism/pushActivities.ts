import { and, eq, inArray } from 'drizzle-orm';
import { activityKinds } from '@/constants/activities';
import type { Writer } from '@/database/database';
import type { NewRow, Row, tableManager } from '@/database/tableManager';
import { api } from '@/services/api';
import type { AcceptedActivity } from '@/services/apiTypes';
import { OutcomeUnknown, requireSuccess } from '@/services/http/responseEnvelope';
import { groupBy } from '@/utils/groupBy';
import { refetchAnimals } from '../../animals/refetchAnimals';
import { AnimalManager } from '../../animals/tableManager';
import { pushPending } from '../../shared/pushPending';
import { findServerIds, NO_SERVER_ID, type ServerIdLookup } from '../../shared/serverIds';
import { BatchManager } from '../batches';
import type { ActivityTable, AnyActivity, KindDefinition, RowToSend } from './kindDefinition';

/** Sends the batches that wait, each as one request, and gives their rows the back end's ids. */
export function pushActivities<Table extends ActivityTable, Saved extends AnyActivity, Own>(
  kind: KindDefinition<Table, Saved, Own>,
  manager: ReturnType<typeof tableManager<Table>>,
) {
  const { table } = manager;

  /** The columns in which a row names anything but its animal. */
  const references = (row: Row<Table>, serverId: ServerIdLookup): NewRow<Table> =>
    Object.assign({}, ...(kind.references ?? []).map((reference) => reference(row, serverId)));

  const animalOf = (row: Row<Table>, serverId: ServerIdLookup) =>
    (row.animalLocalId ? serverId(row.animalLocalId as string) : undefined) ??
    ((row.animalId as number) || undefined);

  /** The local ids of all that the rows name. */
  function namedIn(rows: Row<Table>[]): Set<string> {
    const ids = new Set<string>();
    const note = (id: string) => {
      ids.add(id);
      return undefined;
    };
    for (const row of rows) {
      animalOf(row, note);
      references(row, note);
    }
    return ids;
  }

  /**
   * What the answer says about the rows that were sent, in their order. A batch that was answered in
   * part before may now be answered whole.
   */
  async function newIn(writer: Writer, batch: string, answers: AcceptedActivity[]) {
    const ids = answers.map(({ id }) => id);
    const before = await manager.where(
      and(inArray(table.sv_id, ids), eq(table.activityBatch, batch)),
      writer,
    );
    const known = new Set(before.map((row) => row.sv_id));
    return answers.filter(({ id }) => !known.has(id));
  }

  async function send([batch, rows]: [string, Row<Table>[]]) {
    const known = await findServerIds(namedIn(rows));
    if ([...known.values()].includes(NO_SERVER_ID)) return undefined;
    const serverId = (id: string) => known.get(id);
    const named = rows.map((row) => references(row, serverId));
    const sent = rows.map(
      (row, at): RowToSend<Table> => ({
        ...row,
        ...named[at],
        animalServerId: animalOf(row, serverId),
      }),
    );

    const { result } = requireSuccess(
      await api[kind.endpoint](kind.body(sent[0] as RowToSend<Table>, sent)),
    );
    if (!result?.activites) throw new OutcomeUnknown('The back end has not named the activity');
    return async (writer: Writer) => {
      await BatchManager.storeServerIds(writer, [
        { id: batch, sv_id: result.batchId, guid: result.batchName },
      ]);
      const answers = await newIn(writer, batch, result.activites);
      const taken = answers.slice(0, rows.length);
      await manager.storeServerIds(
        writer,
        taken.map((answer, at) => ({
          ...named[at],
          ...kind.columnsFromResponse?.(answer),
          id: rows[at]?.id as string,
          sv_id: answer.id,
          activityBatchId: answer.activityBatchId,
        })) as never,
      );
      if (kind.changesOnAnimal) {
        const animals = rows.slice(0, taken.length).map((row) => row.animalLocalId as string);
        await refetchAnimals(writer, animals);
      }
      return taken.length === rows.length;
    };
  }

  return {
    push: pushPending({
      name: kind.name,
      async describe([, rows]) {
        const animals = await AnimalManager.byLocalIds(
          rows.map((row) => row.animalLocalId as string),
        );
        const which = animals.map(({ visualId }) => visualId ?? '');
        return { what: activityKinds[kind.name].nameKey, which };
      },
      async pending() {
        const rows = await manager.pending();
        if (rows.length > 0) await kind.beforeSending?.(rows);
        return [...groupBy(rows, (row) => row.activityBatch as string)];
      },
      send,
    }),

    /** A list value has got its server id: rows that still wait name it by that. */
    async replaceListValueId(writer: Writer, localId: string, id: number): Promise<void> {
      const rows = kind.references ? await manager.pending(writer) : [];
      await manager.updateEach(
        writer,
        rows
          .filter((row) => namedIn([row]).has(localId))
          .map((row) => ({
            ...references(row, (named) => (named === localId ? id : undefined)),
            id: row.id as string,
          })),
      );
    },
  };
}

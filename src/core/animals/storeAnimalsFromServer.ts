import { sql } from 'drizzle-orm';
import type { Writer } from '@/database/database';
import type { AnimalRecord } from '@/services/apiTypes';
import { reapplyUnsentActivities } from '../activities/reapplyUnsentActivities';
import { mapSkippingErrors } from '../shared/serverRecordsToRows';
import { AnimalMapDTOTOModel } from './mapping';
import { AnimalManager } from './tableManager';

/**
 * Compares the ear tags of pulled animals with the stored ones. Returns the server id and the new
 * ear tag of each animal whose ear tag has changed.
 */
const findNewEarTags = (writer: Writer, records: AnimalRecord[]) =>
  writer.rows(
    `SELECT sv_id, given.value ->> 1 FROM json_each(?) AS given JOIN animal ON sv_id = given.value ->> 0
     WHERE visualId <> given.value ->> 1`,
    [JSON.stringify(records.map(({ id, visualId }) => [id, visualId]))],
  );

/**
 * Updates the ear tags of parents in the rows of their children, to which they are copied. The
 * server does not send the children again when a parent gets a new ear tag.
 */
async function updateParentEarTags(writer: Writer, parents: unknown[][]): Promise<void> {
  const newEarTags = sql`SELECT value ->> 0 AS id, value ->> 1 AS tag FROM json_each(${JSON.stringify(parents)})`;
  await writer.run(
    sql`UPDATE animal SET damVisualId = tag FROM (${newEarTags}) AS dam WHERE damId = dam.id`,
  );
  await writer.run(
    sql`UPDATE animal SET sireVisualId = tag FROM (${newEarTags}) AS sire WHERE sireId = sire.id`,
  );
}

/** Stores animals that the server has sent, and applies their unsent activities again. */
export async function storeAnimalsFromServer(
  writer: Writer,
  records: AnimalRecord[],
): Promise<void> {
  const parents = await findNewEarTags(writer, records);
  await AnimalManager.storePulled(writer, mapSkippingErrors(records, AnimalMapDTOTOModel));
  if (parents.length > 0) await updateParentEarTags(writer, parents);
  await reapplyUnsentActivities(
    writer,
    records.map(({ id }) => id),
  );
}

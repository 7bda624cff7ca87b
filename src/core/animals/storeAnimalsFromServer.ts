import { type SQL, sql } from 'drizzle-orm';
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
 * Returns a statement that updates the ear tags in a column with a list of animals. If a list was
 * stored by this phone, an animal's server id is in `sv_id`, otherwise in `id`.
 */
function updateEarTagsInLists(table: string, column: string): SQL {
  const list = sql.identifier(column);
  const isRenamed = sql`renamed.id = coalesce(entry.value ->> 'sv_id', entry.value ->> 'id')`;
  return sql`UPDATE ${sql.identifier(table)} SET ${list} = (
      SELECT json_group_array(
        json_replace(entry.value, '$.visualId', coalesce(tag, entry.value ->> 'visualId'))
      )
      FROM json_each(${list}) AS entry LEFT JOIN renamed ON ${isRenamed}
    )
    WHERE EXISTS (
      SELECT 1 FROM json_each(iif(json_valid(${list}), ${list}, '[]')) AS entry
      JOIN renamed ON ${isRenamed}
    )`;
}

/**
 * Updates the copies of ear tags in other records: the parents of an animal, the bulls and the
 * donor cow of a breeding, the calves of a calving, and the animals of a notification. The server
 * does not send these records again when an animal gets a new ear tag.
 */
async function updateCopiedEarTags(writer: Writer, animals: unknown[][]): Promise<void> {
  const renamed = sql`WITH renamed AS MATERIALIZED (
    SELECT value ->> 0 AS id, value ->> 1 AS tag FROM json_each(${JSON.stringify(animals)}))`;
  const updates = [
    sql`UPDATE animal SET damVisualId = tag FROM renamed WHERE damId = renamed.id`,
    sql`UPDATE animal SET sireVisualId = tag FROM renamed WHERE sireId = renamed.id`,
    sql`UPDATE breedingMovement SET donorCowVisualId = tag FROM renamed WHERE donorCow = renamed.id`,
    sql`UPDATE breedingMovement SET bullVisualId = (
          SELECT json_group_array(coalesce(tag, earTag.value))
          FROM json_each(bullVisualId) AS earTag LEFT JOIN renamed ON renamed.id = bull ->> earTag.key
        )
        WHERE json_valid(bullVisualId) AND EXISTS (
          SELECT 1 FROM json_each(iif(json_valid(bull), bull, '[]')) JOIN renamed ON renamed.id = value
        )`,
    updateEarTagsInLists('calvingActivity', 'calves'),
    updateEarTagsInLists('notification', 'animals'),
  ];
  for (const update of updates) await writer.run(sql`${renamed} ${update}`);
}

/** Stores animals that the server has sent, and applies their unsent activities again. */
export async function storeAnimalsFromServer(
  writer: Writer,
  records: AnimalRecord[],
): Promise<void> {
  const renamedAnimals = await findNewEarTags(writer, records);
  await AnimalManager.storePulled(writer, mapSkippingErrors(records, AnimalMapDTOTOModel));
  if (renamedAnimals.length > 0) await updateCopiedEarTags(writer, renamedAnimals);
  await reapplyUnsentActivities(
    writer,
    records.map(({ id }) => id),
  );
}

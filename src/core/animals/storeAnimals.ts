import { sql } from 'drizzle-orm';
import type { Writer } from '@/database/database';
import type { AnimalRecord } from '@/services/apiTypes';
import { reapplyUnsentActivities } from '../activities/reapplyUnsentActivities';
import { mapSkippingErrors } from '../shared/mapSkippingErrors';
import { AnimalMapDTOTOModel } from './mapping';
import { AnimalManager } from './tableManager';

/** Those among the records whose tag this phone knows otherwise: `[12, 'A-7']`. */
const renamed = (writer: Writer, records: AnimalRecord[]) =>
  writer.rows(
    `SELECT sv_id, given.value ->> 1 FROM json_each(?) AS given JOIN animal ON sv_id = given.value ->> 0
     WHERE visualId <> given.value ->> 1`,
    [JSON.stringify(records.map(({ id, visualId }) => [id, visualId]))],
  );

/** Animals bear the tags of their parents, and nobody need speak of them when one gets a new tag. */
async function nameOnChildren(writer: Writer, parents: unknown[][]): Promise<void> {
  const named = sql`SELECT value ->> 0 AS id, value ->> 1 AS tag FROM json_each(${JSON.stringify(parents)})`;
  await writer.run(
    sql`UPDATE animal SET damVisualId = tag FROM (${named}) AS dam WHERE damId = dam.id`,
  );
  await writer.run(
    sql`UPDATE animal SET sireVisualId = tag FROM (${named}) AS sire WHERE sireId = sire.id`,
  );
}

/** Takes over what the back end says about animals. What was done to them here and waits goes on showing. */
export async function storeAnimals(writer: Writer, records: AnimalRecord[]): Promise<void> {
  const parents = await renamed(writer, records);
  await AnimalManager.storePulled(writer, mapSkippingErrors(records, AnimalMapDTOTOModel));
  if (parents.length > 0) await nameOnChildren(writer, parents);
  await reapplyUnsentActivities(
    writer,
    records.map(({ id }) => id),
  );
}

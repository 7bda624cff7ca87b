import { min, sql } from 'drizzle-orm';
import type { Writer } from '@/database/database';
import { animal } from '@/database/tables/ranch';
import { watermarks } from '@/database/watermarks';

/**
 * What was done to these animals has been accepted. If the back end had spoken of them while it
 * waited, they show it laid over what was said, and the back end may see it otherwise: the next pull
 * brings them again. Such an animal bears the date of a change that is known; one that was only
 * worked with bears that of the work.
 */
export async function refetchAnimals(writer: Writer, localIds: string[]): Promise<void> {
  const [row] = await writer
    .select({ oldest: min(animal.updated_at) })
    .from(animal)
    .where(sql`${animal.id} IN (SELECT value FROM json_each(${JSON.stringify(localIds)}))`);
  if (row?.oldest) await watermarks.rewind(writer, 'animal', row.oldest);
}

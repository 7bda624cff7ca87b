import { min, sql } from 'drizzle-orm';
import type { Writer } from '@/database/database';
import { watermarks } from '@/database/pullWatermarks';
import { animal } from '@/database/tables/animalsAndRanch';

/**
 * Makes the next pull fetch these animals again, for example after the server has accepted their
 * activities. While the activities were unsent, the app changed the animals itself, but the server
 * may have calculated other values.
 */
export async function refetchAnimalsInNextPull(writer: Writer, localIds: string[]): Promise<void> {
  const [row] = await writer
    .select({ oldest: min(animal.updated_at) })
    .from(animal)
    .where(sql`${animal.id} IN (SELECT value FROM json_each(${JSON.stringify(localIds)}))`);
  if (row?.oldest) await watermarks.rewind(writer, 'animal', row.oldest);
}

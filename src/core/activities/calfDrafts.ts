import { eq } from 'drizzle-orm';
import { database, type Writer } from '@/database/database';
import { draftCalves } from '@/database/tables/animalsAndRanch';
import type { AnimalFormValues } from '../animals/convertAnimalFormToRequest';

// Calves that were entered in a calving form are stored until the calving is saved or discarded, so
// that they are not lost if the app is closed. The drafts are found by the local id of the dam.

export async function getCalfDrafts(damLocalId: string): Promise<AnimalFormValues[]> {
  const [row] = await database.read
    .select()
    .from(draftCalves)
    .where(eq(draftCalves.id, damLocalId));
  return (row?.calves ?? []) as AnimalFormValues[];
}

export async function deleteCalfDrafts(writer: Writer, damLocalId: string): Promise<void> {
  await writer.delete(draftCalves).where(eq(draftCalves.id, damLocalId));
}

/** Replaces all calf drafts of a dam. */
export const saveCalfDrafts = (damLocalId: string, calves: AnimalFormValues[]) =>
  database.write(async (writer) => {
    await deleteCalfDrafts(writer, damLocalId);
    if (calves.length > 0) await writer.insert(draftCalves).values({ id: damLocalId, calves });
  });

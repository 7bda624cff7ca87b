import { eq, inArray } from 'drizzle-orm';
import { database, type Writer } from '@/database/database';
import { draftCalves } from '@/database/tables/animalsAndRanch';
import type { AnimalFormValues } from '../animals/convertAnimalFormToRequest';

// Calves that were entered in a calving form are stored until the calving is saved or discarded, so
// that they are not lost if the app is closed. The drafts are found by the local id of the dam.

interface CalfDrafts {
  /** The values that the user has entered, without those that come from the breeding. */
  calves: AnimalFormValues[];
  /** The local id of the breeding that the user has chosen. */
  breedingId?: string;
  /** Epoch milliseconds; 0 in drafts of older app versions. */
  calvingDate?: number;
}

export async function getCalfDrafts(damLocalId: string): Promise<CalfDrafts> {
  const [row] = await database.read
    .select()
    .from(draftCalves)
    .where(eq(draftCalves.id, damLocalId));
  return { ...row, calves: row?.calves ?? [] };
}

export async function deleteCalfDrafts(writer: Writer, damLocalIds: string[]): Promise<void> {
  await writer.delete(draftCalves).where(inArray(draftCalves.id, damLocalIds));
}

/** Replaces all calf drafts of a dam. */
export const saveCalfDrafts = (damLocalId: string, drafts: CalfDrafts) =>
  database.write(async (writer) => {
    await deleteCalfDrafts(writer, [damLocalId]);
    if (drafts.calves.length > 0) {
      await writer.insert(draftCalves).values({ id: damLocalId, ...drafts });
    }
  });

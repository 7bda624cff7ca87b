import { eq } from 'drizzle-orm';
import { database, type Writer } from '@/database/database';
import { enteredCalves } from '@/database/tables/ranch';
import type { AnimalForm } from '../animals/animalForm';

// Calves that were entered outlive the application: they wait here, under their dam's local id, until
// their calving is recorded, which takes them away in the same write, or given up.

export async function getCalfDrafts(dam: string): Promise<AnimalForm[]> {
  const [kept] = await database.read.select().from(enteredCalves).where(eq(enteredCalves.id, dam));
  return (kept?.calves ?? []) as AnimalForm[];
}

export async function deleteCalfDrafts(writer: Writer, dam: string): Promise<void> {
  await writer.delete(enteredCalves).where(eq(enteredCalves.id, dam));
}

/** All of them, in the place of those before. */
export const saveCalfDrafts = (dam: string, calves: AnimalForm[]) =>
  database.write(async (writer) => {
    await deleteCalfDrafts(writer, dam);
    if (calves.length > 0) await writer.insert(enteredCalves).values({ id: dam, calves });
  });

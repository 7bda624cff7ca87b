import { eq } from 'drizzle-orm';
import { database, type Writer } from './database';
import { metaData } from './tables/session';
import type { Watermark } from './watermarks';

/** How far a pull got whose mark moves only after its last page. */
export interface Progress {
  /** Where the mark will move. */
  stamp: string;
  /** How many pages need not be asked for again. */
  pages: number;
}

/** Its row has no stamp: it is no mark, and the back end does not hear of it. */
const rowOf = (key: string) => `${key} pages`;

/** Lets a long pull go on where it was interrupted, as long as it asks for the same. */
export const pullProgress = {
  async get(key: string, since?: Watermark): Promise<Progress | undefined> {
    const [row] = await database.read
      .select()
      .from(metaData)
      .where(eq(metaData.id, rowOf(key)));
    if (!row || row.created_at !== (since?.time ?? 0)) return undefined;
    // Records that have left the pages before make later ones move up: the last page comes again.
    const pages = Math.max(row.updated_at - 1, 0);
    return { stamp: new Date(row.last_modifed).toISOString(), pages };
  },

  async set(writer: Writer, key: string, { stamp, pages }: Progress, since?: Watermark) {
    const id = rowOf(key);
    const values = {
      last_modifed: new Date(stamp).getTime(),
      created_at: since?.time ?? 0,
      updated_at: pages,
    };
    await writer
      .insert(metaData)
      .values({ id, table_name: id, ...values })
      .onConflictDoUpdate({ target: metaData.id, set: values });
  },

  async clear(writer: Writer, key: string): Promise<void> {
    await writer.delete(metaData).where(eq(metaData.id, rowOf(key)));
  },
};

import { UISYNC } from '@/constants/app';
import { database } from '@/database/database';
import { type Watermark, watermarks } from '@/database/watermarks';
import { getCurrentUtcDateTime } from '@/utils/dates';

/** Notes that a sync has just ended. */
const addLastSyncData = (): Promise<Watermark | undefined> =>
  database.write(async (writer) => {
    await watermarks.set(writer, UISYNC, getCurrentUtcDateTime());
    return watermarks.get(UISYNC, writer);
  });

/** Moves the mark, where there is one. */
export const updateLastSyncData = async () => (await watermarks.get(UISYNC)) && addLastSyncData();

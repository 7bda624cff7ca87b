import { UISYNC } from '@/constants/appConstants';
import { database } from '@/database/database';
import { watermarks } from '@/database/watermarks';
import { asyncAction } from '@/store/asyncAction';
import { getCurrentUtcDateTime } from '@/utils/dates';

/** Stores the time of the last sync on phones that have this watermark; nothing creates it. */
export const updateLastSync = asyncAction('ADD_LAST_SYNC', async () => {
  if (!(await watermarks.get(UISYNC))) return undefined;
  return database.write(async (writer) => {
    await watermarks.set(writer, UISYNC, getCurrentUtcDateTime());
    return watermarks.get(UISYNC, writer);
  });
});

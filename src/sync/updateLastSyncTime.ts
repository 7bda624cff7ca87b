import { UISYNC } from '@/constants/lastSyncTimeKey';
import { database } from '@/database/database';
import { watermarks } from '@/database/pullWatermarks';
import { createAsyncAction } from '@/store/asyncAction';
import { getCurrentUtcDateTime } from '@/utils/currentTimeForPullWatermarks';

/**
 * Updates the time of the last sync that the app sends to the server, but only if the database
 * already contains such a time. Only databases that an older version of the app has created do.
 */
export const updateLastSync = createAsyncAction('ADD_LAST_SYNC', async () => {
  if (!(await watermarks.get(UISYNC))) return undefined;
  return database.write(async (writer) => {
    await watermarks.set(writer, UISYNC, getCurrentUtcDateTime());
    return watermarks.get(UISYNC, writer);
  });
});

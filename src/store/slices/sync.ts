import { createSliceReducer } from '../createSliceReducer';
import type { RejectedRecord } from '../recordTypes';

const initial = {
  loading: false,
  /**
   * If `syncSuccess` or `syncError` is true, the app shows a message about the result of the last
   * sync.
   */
  syncSuccess: false,
  syncError: false,
  /**
   * The time of the last sync, also of one that has only sent records. It is empty until the ranch's
   * records have been downloaded for the first time, so that lists don't look empty before.
   */
  lastSyncTime: '',
  /**
   * The number of syncs that have ended, successful or not. Screens read their data again when it
   * changes.
   */
  endedSyncs: 0,
  /**
   * Whether the last sync has succeeded (`syncIcon`) or failed (`syncIconError`), also if the app
   * shows no message about it.
   */
  syncIcon: false,
  syncIconError: false,
  /**
   * Records that the server has refused when the app last sent them, by the kind of record, such as
   * animals.
   */
  refused: {} as Record<string, RejectedRecord[]>,
};

export const syncReducer = createSliceReducer(initial, {
  SYNC_LOADER_SUCCESS: (_, loading) => ({ loading }),
  SYNC_SUCCESS_SUCCESS: ({ lastSyncTime, endedSyncs }, { toast }) => ({
    syncSuccess: toast,
    syncError: false,
    lastSyncTime: lastSyncTime && new Date().toString(),
    endedSyncs: endedSyncs + 1,
    syncIcon: true,
    syncIconError: false,
  }),
  SYNC_ERROR_SUCCESS: ({ endedSyncs }, { toast }) => ({
    syncSuccess: false,
    syncError: toast,
    endedSyncs: endedSyncs + 1,
    syncIcon: false,
    syncIconError: true,
  }),
  SYNC_RESET: () => ({
    syncSuccess: false,
    syncError: false,
    syncIcon: false,
    syncIconError: false,
  }),
  RECORDS_REFUSED: ({ refused }, { by, records }) => ({ refused: { ...refused, [by]: records } }),
  SET_SYNC_TIME: () => ({ lastSyncTime: new Date().toString() }),
  RESET_SYNC_TIME: () => ({ lastSyncTime: '' }),
  LOGOUT_SUCCESS: () => ({ lastSyncTime: '', loading: false, refused: {} }),
});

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
  lastSyncTime: '',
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
  SYNC_SUCCESS_SUCCESS: (_, { toast }) => ({
    syncSuccess: toast,
    syncError: false,
    lastSyncTime: new Date().toString(),
    syncIcon: true,
    syncIconError: false,
  }),
  SYNC_ERROR_SUCCESS: (_, { toast }) => ({
    syncSuccess: false,
    syncError: toast,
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
  RESET_SYNC_TIME: () => ({ lastSyncTime: '' }),
  LOGOUT_SUCCESS: () => ({ lastSyncTime: '', loading: false, refused: {} }),
});

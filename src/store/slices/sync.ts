import { createReducer } from '../createReducer';
import type { RejectedRecord } from '../rows';

const initial = {
  loading: false,
  /** `syncSuccess` and `syncError` show a toast. */
  syncSuccess: false,
  syncError: false,
  lastSyncTime: '',
  /** `syncIcon` and `syncIconError` select the status icon. */
  syncIcon: false,
  syncIconError: false,
  /**
   * Records that the server rejected when they were last sent, by the name of the push that sent
   * them.
   */
  refused: {} as Record<string, RejectedRecord[]>,
};

export const syncReducer = createReducer(initial, {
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

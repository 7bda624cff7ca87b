import { createReducer } from '../createReducer';
import type { RejectedRecord } from '../rows';

const initial = {
  loading: false,
  /** These two show a toast. */
  syncSuccess: false,
  syncError: false,
  lastSyncTime: '',
  /** These two draw the status icon. */
  syncIcon: false,
  syncIconError: false,
  /** What the back end did not take when it was sent last, by the push that sent it. */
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

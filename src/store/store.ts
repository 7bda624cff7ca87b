import { combineReducers, configureStore } from '@reduxjs/toolkit';
import { useDispatch, useSelector } from 'react-redux';
import { isProduction } from '@/platform/config';
import type { Action } from './payloads';
import { restoreSlices, type UnsavedFields, withRestoredState } from './persist';
import { activityReducer } from './slices/activity';
import { animalReducer } from './slices/animal';
import { calendarReducer } from './slices/calendar';
import { commonEnumReducer } from './slices/commonEnum';
import { dashboardReducer } from './slices/dashboard';
import { enumReducer } from './slices/enums';
import { financeReducer } from './slices/finance';
import { formReducer } from './slices/form';
import { knowledgeBaseReducer } from './slices/knowledgeBase';
import { networkReducer } from './slices/network';
import { notificationReducer } from './slices/notification';
import { reportsReducer } from './slices/reports';
import { syncReducer } from './slices/sync';
import { uploadMediaReducer } from './slices/uploadMedia';
import { userReducer } from './slices/user';
import { userPreferencesReducer } from './slices/userPreferences';
import { workerReducer } from './slices/worker';

const reducer = combineReducers({
  user: userReducer,
  enums: enumReducer,
  animal: animalReducer,
  activity: activityReducer,
  worker: workerReducer,
  network: networkReducer,
  sync: syncReducer,
  finance: financeReducer,
  userPreferences: userPreferencesReducer,
  reports: reportsReducer,
  form: formReducer,
  notification: notificationReducer,
  calendar: calendarReducer,
  commonEnum: commonEnumReducer,
  dashboard: dashboardReducer,
  knowledgeBase: knowledgeBaseReducer,
  uploadMedia: uploadMediaReducer,
});

/**
 * The slices that outlive the application. Tokens live in the secure store only, and a sync that was
 * running then is not running now. The unread notifications are counted again only with new ones.
 */
const kept: UnsavedFields = {
  user: ['token', 'refreshToken'],
  sync: ['loading'],
  notification: [],
};

export type State = ReturnType<typeof reducer>;

export interface Dispatch {
  <Result>(thunk: (dispatch: Dispatch, getState: () => State) => Result): Result;
  (action: Action): Action;
}

const built = configureStore({
  reducer: withRestoredState<State>(reducer, kept),
  devTools: !isProduction,
  // The checks walk the whole state at every action: too slow for a herd.
  middleware: (defaults) => defaults({ immutableCheck: false, serializableCheck: false }),
});

/** Takes known actions only; the library's own type would let any pass. */
export const store: Omit<typeof built, 'dispatch'> & { dispatch: Dispatch } = built;

export const restoreStore = () => restoreSlices(store, kept);

export const useAppDispatch = useDispatch.withTypes<Dispatch>();
export const useAppSelector = useSelector.withTypes<State>();

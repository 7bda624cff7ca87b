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
 * Slices that are saved on the device, each with the properties that are not saved. Tokens are only
 * in the secure store, and a sync does not continue after a restart. The number of unread
 * notifications is saved, because it is counted again only when new ones arrive.
 */
const savedSlices: UnsavedFields = {
  user: ['token', 'refreshToken'],
  sync: ['loading'],
  notification: [],
};

export type State = ReturnType<typeof reducer>;

export interface Dispatch {
  <Result>(thunk: (dispatch: Dispatch, getState: () => State) => Result): Result;
  (action: Action): Action;
}

const reduxStore = configureStore({
  reducer: withRestoredState<State>(reducer, savedSlices),
  devTools: !isProduction,
  // Redux Toolkit's development checks visit the whole state after every action, which takes too
  // long with thousands of animals.
  middleware: (defaults) => defaults({ immutableCheck: false, serializableCheck: false }),
});

/**
 * The type of `dispatch` accepts only the app's own actions. Redux Toolkit's type would accept any
 * action.
 */
export const store: Omit<typeof reduxStore, 'dispatch'> & { dispatch: Dispatch } = reduxStore;

export const restoreStore = () => restoreSlices(store, savedSlices);

export const useAppDispatch = useDispatch.withTypes<Dispatch>();
export const useAppSelector = useSelector.withTypes<State>();

import { combineReducers, configureStore } from '@reduxjs/toolkit';
import { useDispatch, useSelector } from 'react-redux';
import { isProduction } from '@/platform/config';
import type { Action } from './actionPayloads';
import {
  restoreAndAutosaveSlices,
  type UnsavedFieldsBySlice,
  withRestoredState,
} from './persistStore';
import { formReducer } from './slices/activityFormDefinitions';
import { activityReducer } from './slices/activityTypesAndLatestActivities';
import { animalReducer } from './slices/animalSelectionAndAlerts';
import { dashboardReducer } from './slices/dashboard';
import { calendarReducer } from './slices/dashboardTasksAndLinkableTypes';
import { financeReducer } from './slices/financeFilters';
import { networkReducer } from './slices/network';
import { enumReducer } from './slices/pasturesGroupsAndLanguages';
import { userPreferencesReducer } from './slices/ranchPreferences';
import { reportsReducer } from './slices/reports';
import { commonEnumReducer } from './slices/serverChoiceLists';
import { syncReducer } from './slices/sync';
import { knowledgeBaseReducer } from './slices/tutorialVideos';
import { notificationReducer } from './slices/unreadNotificationCount';
import { uploadMediaReducer } from './slices/uploadedPictures';
import { userReducer } from './slices/user';
import { workerReducer } from './slices/workers';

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
 * The parts of the Redux store that the app saves on the device, each with the properties that it
 * does not save. The sign-in tokens are not saved here but encrypted in the secure store. The
 * number of unread notifications is saved, because the app counts them again only when new ones
 * arrive.
 */
const savedSlices: UnsavedFieldsBySlice = {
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
  // Switches off checks of Redux Toolkit that search the whole store after every action, because
  // with thousands of animals they take too long.
  middleware: (defaults) => defaults({ immutableCheck: false, serializableCheck: false }),
});

/**
 * `dispatch` accepts only the app's own actions, so that the compiler finds misspelled ones. With
 * Redux Toolkit's type, it would accept any action.
 */
export const store: Omit<typeof reduxStore, 'dispatch'> & { dispatch: Dispatch } = reduxStore;

export const restoreStore = () => restoreAndAutosaveSlices(store, savedSlices);

export const useAppDispatch = useDispatch.withTypes<Dispatch>();
export const useAppSelector = useSelector.withTypes<State>();

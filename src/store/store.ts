import { combineReducers, configureStore, type ThunkDispatch } from '@reduxjs/toolkit';
import { useDispatch, useSelector } from 'react-redux';
import { isProduction } from '@/platform/config';
import { type Kept, restorable, restore } from './persist';
import type { Action } from './slice';
import { networkReducer } from './slices/network';
import { syncReducer } from './slices/sync';
import { userReducer } from './slices/user';

const reducer = combineReducers({
  user: userReducer,
  network: networkReducer,
  sync: syncReducer,
});

/**
 * The two slices that outlive the application. Tokens live in the secure store only, and a sync
 * that was running then is not running now.
 */
const kept: Kept = { user: ['token', 'refreshToken', 'loading'], sync: ['loading'] };

export type State = ReturnType<typeof reducer>;

export const store = configureStore({
  reducer: restorable(reducer, kept),
  devTools: !isProduction,
  // The checks walk the whole state at every action: too slow for a herd.
  middleware: (defaults) => defaults({ immutableCheck: false, serializableCheck: false }),
});

export type Dispatch = ThunkDispatch<State, unknown, Action>;

export const restoreStore = () => restore(store, kept);

export const useAppDispatch = useDispatch.withTypes<Dispatch>();
export const useAppSelector = useSelector.withTypes<State>();

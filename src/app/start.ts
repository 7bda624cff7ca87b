import { AppState } from 'react-native';
import { getHerdPage } from '@/core/animals/herdQueries';
import { loadTranslations } from '@/core/session/languages';
import { getInitialized, sendSignOut, signOutKeepingRecords } from '@/core/session/session';
import { signOut } from '@/core/session/signOut';
import { database } from '@/database/database';
import { isProduction } from '@/platform/config';
import { network } from '@/platform/network';
import { pushNotifications } from '@/platform/pushNotifications';
import { refreshTimeZone } from '@/platform/refreshTimeZone';
import { openScreen } from '@/screens/navigation';
import { setSessionExpiredHandler } from '@/services/http/sendRequest';
import { restoreStore, store } from '@/store/store';
import { clearIfAllSent } from '@/sync/push';
import { setDateLanguage } from '@/utils/dateFormats';

/**
 * Signs out after the session has expired. If there are unsent records, all data stays on the phone
 * until the same user signs in again. Otherwise the data is deleted, because the user may have been
 * removed from the ranch, or the phone may be stolen.
 */
async function signOutAfterExpiry(): Promise<void> {
  await store.dispatch(signOut(clearIfAllSent)).catch(console.warn);
  if (store.getState().user.token) await store.dispatch(signOutKeepingRecords());
}

const onMigrated = () => void store.dispatch({ type: 'DATA_SUCCESS' });

// Subscribes before any screen does, so that no screen renders dates in the previous language.
store.subscribe(() => setDateLanguage(store.getState().user.language?.locale));

// The time zone may have changed while the app was in the background.
AppState.addEventListener('change', (state) => void (state === 'active' && refreshTimeZone()));

network.onChange((connected) => void (connected && sendSignOut()));

/** Returns a function that runs `work` only once. If it fails, the next call runs it again. */
function once(work: () => Promise<void>) {
  let result: Promise<void> | undefined;
  return () => {
    result ??= work().catch((error) => {
      result = undefined;
      throw error;
    });
    return result;
  };
}

const restoreSettings = once(async () => {
  await restoreStore();
  // Loads the translations after the settings, because these contain the language.
  void loadTranslations();
});

const openDatabase = once(() => database.open({ onMigrated }));

/** Restores the settings and the signed-in user of the last run. */
async function restoreSession(): Promise<void> {
  await restoreSettings();
  await store.dispatch(getInitialized());
}

/**
 * Starts the app. `ready` resolves when the first screen can be shown, and rejects if the tokens or
 * the user can't be read. `opened` rejects if the database can't be opened. After an error, `start`
 * can be called again. The sign-in screen does not need to wait for the database.
 */
export function start(): { ready: Promise<void>; opened: Promise<void> } {
  pushNotifications.start();
  setSessionExpiredHandler(() => void signOutAfterExpiry().catch(console.warn));
  const opened = openDatabase();
  const ready = restoreSession().catch(async (error) => {
    // Rejects with the error of the database instead, if the database can't be opened either.
    await opened;
    throw error;
  });
  return { ready, opened };
}

// Makes the app's data available in the console during development and to browser tests. The app
// itself never uses this.
if (!isProduction) {
  const ranch = { store, sql: database.records, open: openScreen, herd: getHerdPage };
  Object.assign(globalThis, { ranch });
}

import { AppState } from 'react-native';
import { getHerdPage } from '@/core/animals/herdQueries';
import { loadTranslations } from '@/core/session/languageSelection';
import { getInitialized } from '@/core/session/restoreSessionAtStart';
import { sendSignOut } from '@/core/session/startAndEndSession';
import { database } from '@/database/database';
import { isProduction } from '@/platform/config';
import { network } from '@/platform/network';
import { picturePicker } from '@/platform/picturePicker';
import { pushNotifications } from '@/platform/pushNotifications';
import { refreshTimeZone } from '@/platform/refreshTimeZone';
import { openScreenByName } from '@/screens/navigation';
import { setAppInBackground, setSessionExpiredHandler } from '@/services/http/sendRequest';
import { restoreStore, store } from '@/store/store';
import { setDateLanguage } from '@/utils/formatDates';
import { forceSignOut } from './startup/forceSignOut';

const onMigrated = () => void store.dispatch({ type: 'DATA_SUCCESS' });

// Changes the language of dates as soon as the user changes the language of the app, and before any
// screen is drawn again.
store.subscribe(() => setDateLanguage(store.getState().user.language?.locale));

AppState.addEventListener('change', (state) => {
  setAppInBackground(state === 'background');
  // When the user returns to the app, the device may be in another time zone than before.
  if (state === 'active') refreshTimeZone();
});

network.onChange((connected) => void (connected && sendSignOut()));

/** Returns a function that runs `work` only once. If `work` fails, the next call runs it again. */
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
  // The settings must be loaded before the translations, because they contain the user's language.
  void loadTranslations();
});

/**
 * Deletes the copies of pictures that the user has picked before the app was last closed. Phones
 * delete them only when they run out of space.
 */
const deleteOldPictures = once(async () => picturePicker.deleteCopies());

/**
 * Asks for permission to show notifications only once. On Android, this question covers the app, so
 * the user returns to the app afterwards, and an app that can't start tries it again then. With a
 * question at each attempt, this would never end if the user has refused the permission.
 */
const startPushNotifications = once(async () => pushNotifications.start());

const openDatabase = once(() => database.open({ onMigrated }));

/** Loads the settings and the signed-in user that the app has stored on the device. */
async function restoreSession(): Promise<void> {
  await restoreSettings();
  await store.dispatch(getInitialized());
}

/**
 * Starts the app. `ready` resolves when the first screen can be shown, and rejects if the sign-in
 * tokens or the user can't be read. `opened` rejects if the database can't be opened. After an
 * error, `start` can be called again.
 */
export function start(): { ready: Promise<void>; opened: Promise<void> } {
  startPushNotifications().catch(console.warn);
  deleteOldPictures().catch(console.warn);
  setSessionExpiredHandler(() => void store.dispatch(forceSignOut()).catch(console.warn));
  const opened = openDatabase();
  const ready = restoreSession().catch(async (error) => {
    // If neither the stored user nor the database can be read, the user sees only the error of the
    // database.
    await opened;
    throw error;
  });
  return { ready, opened };
}

// Lets developers and browser tests read the app's data in the browser's console. The app itself
// never uses this.
if (!isProduction) {
  const ranch = { store, sql: database.records, open: openScreenByName, herd: getHerdPage };
  Object.assign(globalThis, { ranch });
}

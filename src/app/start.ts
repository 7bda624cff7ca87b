import { AppState } from 'react-native';
import { getHerdPage } from '@/core/animals/herd';
import { loadTranslations } from '@/core/session/languages';
import { getInitialized, signOutKeepingRecords, tellSignOut } from '@/core/session/session';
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
 * Unsent records stay on the phone until their owner has signed in again. Without any nothing stays:
 * the session may have ended because its user was removed, or the phone was stolen.
 */
async function leave(): Promise<void> {
  await store.dispatch(signOut(clearIfAllSent)).catch(console.warn);
  if (store.getState().user.token) await store.dispatch(signOutKeepingRecords());
}

const onMigrated = () => void store.dispatch({ type: 'DATA_SUCCESS' });

// Before any screen hears of the change, so that none is drawn with dates of the last language.
store.subscribe(() => setDateLanguage(store.getState().user.language?.locale));

// A phone is carried over a border without being started anew.
AppState.addEventListener('change', (state) => void (state === 'active' && refreshTimeZone()));

network.onChange((connected) => void (connected && tellSignOut()));

/** Work that is done once; what has failed is tried anew by the next who asks. */
function once(work: () => Promise<void>) {
  let done: Promise<void> | undefined;
  return () => {
    done ??= work().catch((failure) => {
      done = undefined;
      throw failure;
    });
    return done;
  };
}

const restoreSettings = once(async () => {
  await restoreStore();
  // The texts come in the language that was chosen last.
  void loadTranslations();
});

const openDatabase = once(() => database.open({ onMigrated }));

/** The settings of the last run, and who was signed in. */
async function restoreSession(): Promise<void> {
  await restoreSettings();
  await store.dispatch(getInitialized());
}

/**
 * Everything that the first screen needs. `opened` fails when the phone's memory cannot be opened, and
 * `ready` when it can't be read who is signed in; all can then be tried again. Somebody who has yet to
 * sign in needs not wait for the first.
 */
export function start(): { ready: Promise<void>; opened: Promise<void> } {
  pushNotifications.start();
  setSessionExpiredHandler(() => void leave().catch(console.warn));
  const opened = openDatabase();
  const ready = restoreSession().catch(async (failure) => {
    // Where the phone's memory is closed, that is what has to be said.
    await opened;
    throw failure;
  });
  return { ready, opened };
}

// For looking inside while developing and in browser journeys; no code of ours reads it.
if (!isProduction) {
  const ranch = { store, sql: database.records, open: openScreen, herd: getHerdPage };
  Object.assign(globalThis, { ranch });
}

import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Notices } from '@/components/notices';
import { Toast } from '@/components/Toast';
import { useTranslate } from '@/localization/i18n';
import { navigation } from '@/screens/navigation';
import { routes } from '@/screens/routes';
import { useOnline } from '@/store/hooks';
import { useAppDispatch, useAppSelector } from '@/store/store';

const ACTIVITY_MS = 4000;
const ACTIVITY_READ = { type: 'RESET_PERFORM_ACTIVITY_REQUEST' } as const;
/** News of the connection and of the sync. */
const NEWS_MS = 5000;

/** Does something once a value has stood for some time; a new value begins anew. */
function useTimedReset(value: unknown, milliseconds: number, reset: () => void) {
  const end = useEffectEvent(reset);
  useEffect(() => {
    if (!value) return;
    const timer = setTimeout(() => end(), milliseconds);
    return () => clearTimeout(timer);
  }, [value, milliseconds]);
}

/** Tells of a connection that is back, but not of the one that the application starts with. */
function useConnectionNotice() {
  const connected = useOnline();
  const [open, setOpen] = useState(false);
  const seen = useRef(0);
  useEffect(() => {
    // Headers say that it is gone, for as long as it is.
    setOpen(connected && seen.current > 1);
    seen.current += 1;
  }, [connected]);
  const close = () => setOpen(false);
  useTimedReset(open, NEWS_MS, close);
  return { open, close };
}

/** Announces a saved activity, and shows the whole herd again after it. */
function useActivityNotice() {
  const dispatch = useAppDispatch();
  const message = useAppSelector(({ activity }) => activity.message);
  useEffect(() => {
    if (!message) return;
    dispatch({ type: 'ASSERT_FILTERS', payload: {} });
    // An activity leads to the dashboard. Whoever goes on from there needs the room for the next one.
    return navigation.addListener('state', () => {
      if (navigation.getCurrentRoute()?.name !== routes.Dashboard) dispatch(ACTIVITY_READ);
    });
  }, [message, dispatch]);
  useTimedReset(message, ACTIVITY_MS, () => dispatch(ACTIVITY_READ));
  return message;
}

/** What the application says on whichever screen is in sight. */
export function AppNotices({ children }: { children: ReactNode }) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const connection = useConnectionNotice();
  const activity = useActivityNotice();
  const { syncSuccess, syncError, syncOffline } = useAppSelector(({ sync }) => sync);
  const resetSync = () => dispatch({ type: 'SYNC_RESET' });
  useTimedReset(syncSuccess || syncError, NEWS_MS, resetSync);

  const quiet = !(connection.open || syncSuccess || syncError || activity);
  return (
    <Notices
      value={
        quiet ? null : (
          <>
            {connection.open && (
              <Toast text={t('INTERNET_CONNECTION_RESTORED')} onClose={connection.close} />
            )}
            {syncSuccess && <Toast text={t('SUCCESSFULL_SYNC')} onClose={resetSync} />}
            {syncError && (
              <Toast
                kind={syncOffline ? 'offline' : 'error'}
                text={t(syncOffline ? 'SYNC_OFFLINE' : 'SYNC_ERROR')}
                onClose={resetSync}
              />
            )}
            {activity !== '' && <Toast text={activity} />}
          </>
        )
      }
    >
      {children}
    </Notices>
  );
}

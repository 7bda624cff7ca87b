import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { BannerContext } from '@/components/BannerContext';
import { Toast } from '@/components/Toast';
import { useTranslate } from '@/localization/i18n';
import { useOnline } from '@/store/hooks';
import { useAppDispatch, useAppSelector } from '@/store/store';

const ACTIVITY_MS = 4000;
/** Messages about a restored connection and about the sync. */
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

/** Tells of a lost or restored connection, but not of the one that the application starts with. */
function useConnectionNotice() {
  const connected = useOnline();
  const [open, setOpen] = useState(false);
  const seen = useRef(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the notice opens at each change of the connection.
  useEffect(() => {
    setOpen(seen.current > 1);
    seen.current += 1;
  }, [connected]);
  const close = () => setOpen(false);
  useTimedReset(open && connected, NEWS_MS, close);
  return { connected, open, close };
}

/** Announces a saved activity, and shows the whole herd again after it. */
function useActivityNotice() {
  const dispatch = useAppDispatch();
  const message = useAppSelector(({ activity }) => activity.message);
  useEffect(() => {
    if (message) dispatch({ type: 'ASSERT_FILTERS', payload: {} });
  }, [message, dispatch]);
  useTimedReset(message, ACTIVITY_MS, () => dispatch({ type: 'RESET_PERFORM_ACTIVITY_REQUEST' }));
  return message;
}

/** What the application says on whichever screen is in sight. */
export function AppBanners({ children }: { children: ReactNode }) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const connection = useConnectionNotice();
  const activity = useActivityNotice();
  const { syncSuccess, syncError } = useAppSelector(({ sync }) => sync);
  const resetSync = () => dispatch({ type: 'SYNC_RESET' });
  useTimedReset(syncSuccess || syncError, NEWS_MS, resetSync);

  const quiet = !(connection.open || syncSuccess || syncError || activity);
  return (
    <BannerContext
      value={
        quiet ? null : (
          <>
            {connection.open && (
              <Toast
                kind={connection.connected ? 'success' : 'error'}
                text={t(connection.connected ? 'INTERNET_CONNECTION_RESTORED' : 'CONNECTION_ERROR')}
                onClose={connection.close}
              />
            )}
            {syncSuccess && <Toast text={t('SUCCESSFULL_SYNC')} onClose={resetSync} />}
            {syncError && <Toast kind="error" text={t('SYNC_ERROR')} onClose={resetSync} />}
            {activity !== '' && <Toast text={activity} />}
          </>
        )
      }
    >
      {children}
    </BannerContext>
  );
}

import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { BannerContext } from '@/components/Banner';
import { Toast } from '@/components/Toast';
import { useTranslate } from '@/localization/i18n';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { useIsOffline } from '../useIsOffline';

const ACTIVITY_BANNER_MS = 4000;
/** Time in milliseconds after which a banner about the connection or a sync disappears. */
const STATUS_BANNER_MS = 5000;

/**
 * Calls `reset` after the given time, to hide the banner that shows `value`. If the value changes
 * before that, the waiting time starts again.
 */
function useTimedReset(value: unknown, milliseconds: number, reset: () => void) {
  const resetNow = useEffectEvent(reset);
  useEffect(() => {
    if (!value) return;
    const timer = setTimeout(() => resetNow(), milliseconds);
    return () => clearTimeout(timer);
  }, [value, milliseconds]);
}

/**
 * Returns which banner to show after the device has lost its connection or is online again. When
 * the app starts, no banner is shown.
 */
function useConnectionBanner() {
  const connected = !useIsOffline();
  const [open, setOpen] = useState(false);
  const changeCount = useRef(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the banner opens at each change of the connection.
  useEffect(() => {
    setOpen(changeCount.current > 1);
    changeCount.current += 1;
  }, [connected]);
  const close = () => setOpen(false);
  useTimedReset(open && connected, STATUS_BANNER_MS, close);
  return { connected, open, close };
}

/** Returns the success message after the user has saved an activity. */
function useActivityBanner() {
  const dispatch = useAppDispatch();
  const message = useAppSelector(({ activity }) => activity.message);
  useTimedReset(message, ACTIVITY_BANNER_MS, () =>
    dispatch({ type: 'RESET_PERFORM_ACTIVITY_REQUEST' }),
  );
  return message;
}

/** Shows banners about the connection, the sync and saved activities on every screen. */
export function AppBanners({ children }: { children: ReactNode }) {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const connection = useConnectionBanner();
  const activityMessage = useActivityBanner();
  const { syncSuccess, syncError } = useAppSelector(({ sync }) => sync);
  const resetSync = () => dispatch({ type: 'SYNC_RESET' });
  useTimedReset(syncSuccess, STATUS_BANNER_MS, resetSync);
  useTimedReset(syncError, STATUS_BANNER_MS, resetSync);

  const hasNoBanner = !(connection.open || syncSuccess || syncError || activityMessage);
  return (
    <BannerContext
      value={
        hasNoBanner ? null : (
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
            {activityMessage !== '' && <Toast text={activityMessage} />}
          </>
        )
      }
    >
      {children}
    </BannerContext>
  );
}

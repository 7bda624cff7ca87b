import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { Toast } from '@/components/Toast';
import { size, space } from '@/components/theme';
import { useTranslate } from '@/localization/i18n';
import { useOnline } from '@/store/hooks';
import { useAppDispatch, useAppSelector } from '@/store/store';

const ACTIVITY_MS = 4000;
/** News of the connection and of the sync. */
const NEWS_MS = 5000;

/** Does something once a value has stood for some time; a new value begins anew. */
function useTimedReset(value: unknown, milliseconds: number, reset: () => void) {
  const latest = useRef(reset);
  useEffect(() => {
    latest.current = reset;
  });
  useEffect(() => {
    if (!value) return;
    const timer = setTimeout(() => latest.current(), milliseconds);
    return () => clearTimeout(timer);
  }, [value, milliseconds]);
}

/** Tells of a connection that is lost or back, but not of the one that the application starts with. */
function useConnectionNotice() {
  const connected = useOnline();
  const [open, setOpen] = useState(false);
  const seen = useRef(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change of the connection counts.
  useEffect(() => {
    setOpen(seen.current > 1);
    seen.current += 1;
  }, [connected]);
  const close = () => setOpen(false);
  // Who works out of reach all day has read it, and needs the room.
  useTimedReset(open && (connected ? 'back' : 'lost'), NEWS_MS, close);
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

/**
 * What the application says over every screen. News of the connection stands at the top: a screen
 * tells at its foot what became of a save, and that must stay readable without a connection.
 */
export function Notices() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const connection = useConnectionNotice();
  const activity = useActivityNotice();
  const { syncSuccess, syncError } = useAppSelector(({ sync }) => sync);
  const resetSync = () => dispatch({ type: 'SYNC_RESET' });
  useTimedReset(syncSuccess || syncError, NEWS_MS, resetSync);

  return (
    <>
      <SafeAreaView edges={['top']} style={[styles.notices, styles.top]}>
        {connection.open && (
          <Toast
            kind={connection.connected ? 'success' : 'error'}
            text={t(connection.connected ? 'INTERNET_CONNECTION_RESTORED' : 'CONNECTION_ERROR')}
            onClose={connection.close}
          />
        )}
        {syncSuccess && <Toast text={t('SUCCESSFULL_SYNC')} onClose={resetSync} />}
        {syncError && <Toast kind="error" text={t('SYNC_ERROR')} onClose={resetSync} />}
      </SafeAreaView>
      <SafeAreaView edges={['bottom']} style={[styles.notices, styles.bottom]}>
        {activity !== '' && <Toast text={activity} />}
      </SafeAreaView>
    </>
  );
}

const styles = StyleSheet.create({
  notices: {
    position: 'absolute',
    width: '100%',
    maxWidth: size.column,
    alignSelf: 'center',
    gap: space.s,
    paddingHorizontal: space.edge,
    pointerEvents: 'box-none',
  },
  top: { top: size.header + space.s },
  bottom: { bottom: 80 },
});

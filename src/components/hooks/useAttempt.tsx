import { useCallback, useEffect, useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { t } from '@/localization/i18n';
import { CancelledByUser } from '@/services/http/responseEnvelope';
import { useOnline } from '@/store/hooks';
import { Toast } from '../Toast';
import { failureText } from './failureText';
import { useScreenTimeout } from './useScreenTimeout';

/** Tells whether the work was done; `place` stands in the log when it was not. */
export type Attempt = (place: string, work: () => Promise<unknown>) => Promise<boolean>;

/** How long a success can be read. */
const READ_MS = 3000;

/**
 * Does what can fail, one thing at a time: `await attempt('groups: delete', () => dispatch(deleteGroup(id)))`.
 * `toast` says in the user's words what went wrong, until it is closed, or what `say` was given.
 */
export function useAttempt() {
  const [notice, setNotice] = useState<{ kind: 'error' | 'success'; text: string }>();
  const [busy, setBusy] = useState(false);
  const [finished, setFinished] = useState(false);
  const after = useScreenTimeout();
  const running = useRef(false);
  // Effects depend on it.
  const clearError = useCallback(() => setNotice(undefined), []);

  useEffect(() => {
    if (notice?.kind !== 'success') return;
    const read = setTimeout(clearError, READ_MS);
    return () => clearTimeout(read);
  }, [notice, clearError]);

  const online = useOnline();
  useEffect(() => {
    if (online) setNotice((now) => (now?.text === t('NO_INTERNET') ? undefined : now));
  }, [online]);

  const attempt: Attempt = async (place, work) => {
    // The keyboard's last key asks again, whatever the button shows.
    if (running.current) return false;
    running.current = true;
    setBusy(true);
    Keyboard.dismiss();
    clearError();
    try {
      await work();
      return true;
    } catch (failure) {
      console.log(place, failure);
      if (!(failure instanceof CancelledByUser))
        setNotice({ kind: 'error', text: failureText(failure) });
      return false;
    } finally {
      running.current = false;
      setBusy(false);
    }
  };

  /** Says what has worked, for as long as it takes to read. */
  const say = (text: string) => setNotice({ kind: 'success', text });

  return {
    busy,
    attempt,
    clearError,
    say,
    /** All that a screen is for is done: it says so, and goes when that could be read. */
    finish(text: string, milliseconds: number, leave: () => void) {
      setFinished(true);
      say(text);
      after(milliseconds, leave);
    },
    finished,
    toast: notice ? (
      <Toast {...notice} onClose={notice.kind === 'error' ? clearError : undefined} />
    ) : null,
  };
}

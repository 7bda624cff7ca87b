import { useCallback, useEffect, useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { t } from '@/localization/i18n';
import { CancelledByUserError } from '@/services/http/responseEnvelopeAndErrors';
import { useOnline } from '@/store/ranchDataHooks';
import { Toast } from '../Toast';
import { toErrorMessage } from './toErrorMessage';
import { useSetTimeoutWhileFocused } from './useSetTimeoutWhileFocused';

/**
 * Runs the action `work` and returns whether it succeeded. `name` identifies the action in the log
 * if it fails.
 */
export type RunAction = (name: string, work: () => Promise<unknown>) => Promise<boolean>;

/** Time after which a success message disappears. */
const SUCCESS_MS = 3000;

/**
 * Runs actions that can fail: `await attempt('groups: delete', () => dispatch(deleteGroup(id)))`.
 * `toast` shows the error message until the user closes it. Calls are ignored while another action is
 * running.
 */
export function useActionRunner() {
  const [message, setMessage] = useState<{ kind: 'error' | 'success'; text: string }>();
  const [busy, setBusy] = useState(false);
  const [finished, setFinished] = useState(false);
  const setScreenTimeout = useSetTimeoutWhileFocused();
  const running = useRef(false);
  // This function stays the same at every rendering. Effects depend on it, and would run again if
  // it were replaced by a new function.
  const clearError = useCallback(() => setMessage(undefined), []);

  useEffect(() => {
    if (message?.kind !== 'success') return;
    const timer = setTimeout(clearError, SUCCESS_MS);
    return () => clearTimeout(timer);
  }, [message, clearError]);

  const online = useOnline();
  useEffect(() => {
    if (online) setMessage((current) => (current?.text === t('NO_INTERNET') ? undefined : current));
  }, [online]);

  const attempt: RunAction = async (name, work) => {
    // The keyboard's enter key submits a form even while its Save button is disabled, so a second
    // attempt is ignored here.
    if (running.current) return false;
    running.current = true;
    setBusy(true);
    Keyboard.dismiss();
    clearError();
    try {
      await work();
      return true;
    } catch (failure) {
      console.log(name, failure);
      if (!(failure instanceof CancelledByUserError))
        setMessage({ kind: 'error', text: toErrorMessage(failure) });
      return false;
    } finally {
      running.current = false;
      setBusy(false);
    }
  };

  /** Shows a success message for three seconds. */
  const say = (text: string) => setMessage({ kind: 'success', text });

  return {
    busy,
    attempt,
    clearError,
    say,
    /** Shows a success message, and calls `leave` after the given time to close the screen. */
    finish(text: string, milliseconds: number, leave: () => void) {
      setFinished(true);
      say(text);
      setScreenTimeout(milliseconds, leave);
    },
    finished,
    toast: message ? (
      <Toast {...message} onClose={message.kind === 'error' ? clearError : undefined} />
    ) : null,
  };
}

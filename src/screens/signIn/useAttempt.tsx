import { useCallback, useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { Toast } from '@/components/Toast';
import { getErrorMessage } from '@/services/http/envelope';

/** Tells whether the work was done; `place` stands in the log when it was not. */
export type Attempt = (place: string, work: () => Promise<unknown>) => Promise<boolean>;

/** Runs what a form asks for, one thing at a time. `toast` says in the user's words what went wrong. */
export function useAttempt() {
  const [error, setError] = useState('');
  const running = useRef(false);
  // Effects depend on it.
  const clearError = useCallback(() => setError(''), []);
  const attempt: Attempt = async (place, work) => {
    // The keyboard's last key asks again, whatever the button shows.
    if (running.current) return false;
    running.current = true;
    Keyboard.dismiss();
    clearError();
    try {
      await work();
      return true;
    } catch (failure) {
      console.log(place, failure);
      setError(getErrorMessage(failure));
      return false;
    } finally {
      running.current = false;
    }
  };
  const toast = error ? <Toast kind="error" text={error} onClose={clearError} /> : null;
  return { toast, clearError, attempt };
}

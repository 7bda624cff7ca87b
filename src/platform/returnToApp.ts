import { AppState } from 'react-native';

/** Calls `work` whenever the user returns to the app. Returns a function that ends the calls. */
export function onReturnToApp(work: () => void): () => void {
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'active') work();
  });
  return () => subscription.remove();
}

/**
 * Calls `work` at this interval in milliseconds, and also whenever the user returns to the app,
 * because Android's timers stand still while the phone sleeps. Returns a function that ends the
 * calls.
 */
export function repeatInForeground(work: () => void, milliseconds: number): () => void {
  const timer = setInterval(work, milliseconds);
  const stopListening = onReturnToApp(work);
  return () => {
    clearInterval(timer);
    stopListening();
  };
}

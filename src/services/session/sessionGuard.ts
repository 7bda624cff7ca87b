import { ExpectedError } from '@/platform/expectedError';

/**
 * Thrown if the user signed out while a request or other work was running. Never shown to users.
 */
export class SessionEnded extends ExpectedError {
  name = 'SessionEnded';
}

let sessionNumber = 0;
let abortController = new AbortController();

/** Ends the current session. Running work can no longer store its results. */
export function endSession(): void {
  sessionNumber += 1;
  abortController.abort();
  abortController = new AbortController();
}

/** Returns a function that tells whether the current session still exists. */
export function createSessionCheck(): () => boolean {
  const startNumber = sessionNumber;
  return () => startNumber === sessionNumber;
}

/**
 * Returns a function that throws `SessionEnded` if the session has ended since. Create it when work
 * for the signed-in user starts, and call it before storing results, so that the next user never
 * sees them.
 */
export function createSessionGuard(): () => void {
  const isCurrent = createSessionCheck();
  return () => {
    if (!isCurrent()) throw new SessionEnded();
  };
}

/**
 * Resolves like `work`, but rejects with `SessionEnded` as soon as the user signs out. `work`
 * itself continues.
 */
export function rejectOnSignOut<Result>(work: Promise<Result>): Promise<Result> {
  const { signal } = abortController;
  return new Promise((resolve, reject) => {
    const end = () => reject(new SessionEnded());
    signal.addEventListener('abort', end);
    work.then(resolve, reject).finally(() => signal.removeEventListener('abort', end));
  });
}

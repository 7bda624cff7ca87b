import { ErrorWithoutCrashReport } from '@/platform/errorWithoutCrashReport';

/**
 * Thrown if the user has signed out while a request or other work was running. Users never see this
 * error.
 */
export class SessionEndedError extends ErrorWithoutCrashReport {
  name = 'SessionEndedError';
}

let sessionNumber = 0;
let abortController = new AbortController();

/**
 * Ends the session of the signed-in user. Work that is still running can then no longer store its
 * results.
 */
export function cancelWorkOfSession(): void {
  sessionNumber += 1;
  abortController.abort();
  abortController = new AbortController();
}

/**
 * Remembers who is signed in now, and returns a function that tells later whether this user is
 * still signed in.
 */
export function createSessionCheck(): () => boolean {
  const startNumber = sessionNumber;
  return () => startNumber === sessionNumber;
}

/**
 * Returns a function that throws `SessionEndedError` if the user has signed out since the function
 * was created. Create it when work for a user starts, and call it before storing results, so that
 * the next user never sees them.
 */
export function createSessionGuard(): () => void {
  const isCurrent = createSessionCheck();
  return () => {
    if (!isCurrent()) throw new SessionEndedError();
  };
}

/**
 * Returns the result of `work`, but rejects with `SessionEndedError` as soon as the user signs out.
 * `work` itself continues.
 */
export function rejectOnSignOut<Result>(work: Promise<Result>): Promise<Result> {
  const { signal } = abortController;
  return new Promise((resolve, reject) => {
    const end = () => reject(new SessionEndedError());
    signal.addEventListener('abort', end);
    work.then(resolve, reject).finally(() => signal.removeEventListener('abort', end));
  });
}

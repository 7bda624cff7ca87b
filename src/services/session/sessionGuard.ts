import { ExpectedError } from '@/platform/expectedError';

/** What arrives after its session has ended: it is dropped, never shown. */
export class SessionEnded extends ExpectedError {
  name = 'SessionEnded';
}

let session = 0;
let stop = new AbortController();

/** Everything begun before this is of no account any more. */
export function endSession(): void {
  session += 1;
  stop.abort();
  stop = new AbortController();
}

/** Tells later whether the session of this moment still runs. */
export function createSessionCheck(): () => boolean {
  const begun = session;
  return () => begun === session;
}

/**
 * Taken when work for the signed-in user begins, called before its results are kept: the next
 * person at this phone must not find them.
 */
export function createSessionGuard(): () => void {
  const runs = createSessionCheck();
  return () => {
    if (!runs()) throw new SessionEnded();
  };
}

/** Gives up waiting as soon as the session ends, whatever becomes of the work. */
export function rejectOnSignOut<Result>(work: Promise<Result>): Promise<Result> {
  const { signal } = stop;
  return new Promise((resolve, reject) => {
    const end = () => reject(new SessionEnded());
    signal.addEventListener('abort', end);
    work.then(resolve, reject).finally(() => signal.removeEventListener('abort', end));
  });
}

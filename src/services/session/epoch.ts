/** What arrives after its session has ended: it is dropped, never shown. */
export class SessionEnded extends Error {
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

/**
 * Taken when work for the signed-in user begins, called before its results are kept: the next
 * person at this phone must not find them.
 */
export function sessionGuard(): () => void {
  const begun = session;
  return () => {
    if (begun !== session) throw new SessionEnded();
  };
}

export const sessionSignal = () => stop.signal;

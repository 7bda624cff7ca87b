import { useEffect, useState } from 'react';

/** The time, for what changes with it alone; told anew every so many milliseconds. */
export function useNow(milliseconds = 60_000): number {
  const [now, setNow] = useState(() => Date.now());
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), milliseconds);
    return () => clearInterval(timer);
  }, [milliseconds]);
  return now;
}

import { useEffect, useState } from 'react';
import { repeatInForeground } from '@/platform/returnToApp';

const MINUTE_MS = 60_000;

/**
 * Returns the current time in milliseconds. Renders the component again every minute, and when the
 * user returns to the app.
 */
export function useCurrentTime(): number {
  const [now, setNow] = useState(() => Date.now());
  useEffect(() => repeatInForeground(() => setNow(Date.now()), MINUTE_MS), []);
  return now;
}

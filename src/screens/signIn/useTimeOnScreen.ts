import { useEffect } from 'react';
import type { ONBOARDING_EVENT_INFO } from '@/constants/events';
import { getOnBoarding } from '@/services/analytics/onBoarding';
import { convertTimeFormat } from '@/utils/dates';

type Entries = typeof ONBOARDING_EVENT_INFO;
type TimeEntry = Entries[Extract<keyof Entries, `${string}_time`>];

/** Tells how long the screen was open, once it closes. */
export function useTimeOnScreen(entry: TimeEntry) {
  useEffect(() => {
    const opened = Date.now();
    return () => getOnBoarding(entry, convertTimeFormat(opened, Date.now()));
  }, [entry]);
}

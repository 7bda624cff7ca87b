import { useEffect } from 'react';
import type { ONBOARDING_EVENT_INFO } from '@/constants/analyticsEvents';
import type { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import { getOnBoarding } from '@/services/analytics/trackEvent';
import { convertTimeFormat } from '@/utils/formatDurationsForAnalytics';

type Timed<Entries> = Entries[Extract<keyof Entries, `${string}_time`>];
type TimeEntry = Timed<typeof ONBOARDING_EVENT_INFO> | Timed<typeof OFFBOARDING_EVENT_INFO>;

/**
 * When the screen closes, tells analytics how long it was open:
 * `useReportTimeOnScreen(OFFBOARDING_EVENT_INFO.group_time)`.
 */
export function useReportTimeOnScreen(entry: TimeEntry) {
  useEffect(() => {
    const opened = Date.now();
    return () => getOnBoarding(entry, convertTimeFormat(opened, Date.now()));
  }, [entry]);
}

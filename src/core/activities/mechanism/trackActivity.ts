import { trackEvent } from '@/services/analytics/trackEvent';
import type { ActivityTable, AnyActivity, KindDefinition } from './kindDefinition';

const asText = (value: unknown) =>
  Array.isArray(value) ? value.filter(Boolean).join(', ') : (value ?? '');

/** Tells analytics of a saved activity, under its own name. */
export const trackActivity =
  <Table extends ActivityTable, Saved extends AnyActivity, Own>({
    analyticsProperties: told,
  }: KindDefinition<Table, Saved, Own>) =>
  (activity: Saved): void => {
    if (!told) return;
    const properties = {
      'Activity Date': activity.activityDate,
      'Activity Name': activity.activityType,
      Notes: activity.notes,
      'Activity Animal': 'animals' in activity ? activity.animals.map(({ id }) => id) : [],
      ...told(activity),
    };
    trackEvent(
      activity.activityType,
      Object.fromEntries(Object.entries(properties).map(([name, value]) => [name, asText(value)])),
    );
  };

import { trackEvent } from '@/services/analytics/trackEvent';
import type { ActivityKindDefinition, ActivityTable, AnyActivity } from './activityKindDefinition';

const asText = (value: unknown) =>
  Array.isArray(value) ? value.filter(Boolean).join(', ') : (value ?? '');

/**
 * Returns a function that sends an analytics event for a saved activity. The event's name is the
 * activity type.
 */
export const createActivityAnalyticsSender =
  <Table extends ActivityTable, Saved extends AnyActivity, Own>({
    analyticsProperties,
  }: ActivityKindDefinition<Table, Saved, Own>) =>
  (activity: Saved): void => {
    if (!analyticsProperties) return;
    const properties = {
      'Activity Date': activity.activityDate,
      'Activity Name': activity.activityType,
      Notes: activity.notes,
      'Activity Animal': 'animals' in activity ? activity.animals.map(({ id }) => id) : [],
      ...analyticsProperties(activity),
    };
    trackEvent(
      activity.activityType,
      Object.fromEntries(Object.entries(properties).map(([name, value]) => [name, asText(value)])),
    );
  };

import { EVENTS_WITH_WHOLE_RECORD } from '@/constants/analyticsEvents';
import { connectivityStatus } from '@/constants/analyticsPropertyValues';
import { store } from '@/store/store';
import { getLocalDateTime } from '@/utils/formatDatesForDisplay';
import { getOffBoarding } from './sendEventWithDescription';

/**
 * Values of the property "category" in analytics events: an activity is recorded either for animals
 * or for pastures.
 */
const activityCategory = { animal: 'Animal', pasture: 'Pasture' } as const;

export const sendEventWithRecord = (
  event: keyof typeof EVENTS_WITH_WHOLE_RECORD,
  eventDescription: Record<string, unknown>,
) => getOffBoarding({ eventName: EVENTS_WITH_WHOLE_RECORD[event], eventDescription });

/** Sends an analytics event after an activity was saved for `count` animals or pastures. */
export function activityMixpanelEvent(name: string, count: number, isAnimal = true) {
  const { isConnected } = store.getState().network;
  return sendEventWithRecord('performed_activity', {
    performed_activity_name: name,
    performed_activity_category: activityCategory[isAnimal ? 'animal' : 'pasture'],
    performed_activity_date: getLocalDateTime(new Date()),
    performed_activity_internet_status: connectivityStatus[isConnected ? 'online' : 'offline'],
    [isAnimal ? 'performed_activity_animals_count' : 'performed_activity_pastures_count']: count,
  });
}

export const sendPastureAddedEvent = (name: string, ownership: string, size: string) =>
  sendEventWithRecord('added_pasture', {
    pasture_name: name,
    pasture_ownership: ownership,
    pasture_size: size || 0,
  });

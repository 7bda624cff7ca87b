import type { Analytics, Properties, TrackedEvent } from '../../src/platform/analytics';
import { hardware } from '../helpers/simulatedPhoneHardware';

/**
 * Calls that the app has made to the simulated analytics service: `events` from `sendToMixpanel`,
 * `people` from `setMixpanelProfile`, `logged` from `sendToFirebase`.
 */
export const sentEvents = {
  events: [] as TrackedEvent[],
  people: [] as [userId: string, profile: Properties][],
  logged: [] as TrackedEvent[],
};

const throwIfOffline = () => {
  if (!hardware.current.connected) throw new Error('Network request failed');
};

export const analytics: Analytics = {
  async sendToMixpanel(events) {
    throwIfOffline();
    sentEvents.events.push(...events);
  },
  async setMixpanelProfile(...profile) {
    throwIfOffline();
    sentEvents.people.push(profile);
  },
  async sendToFirebase(event) {
    throwIfOffline();
    sentEvents.logged.push(event);
  },
};

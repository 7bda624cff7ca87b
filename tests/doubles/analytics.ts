import type { Analytics, Properties, TrackedEvent } from '../../src/platform/analytics';
import { hardware } from '../helpers/hardware';

/** What the two services have been told. */
export const sentEvents = {
  events: [] as TrackedEvent[],
  people: [] as [userId: string, person: Properties][],
  logged: [] as TrackedEvent[],
};

const reached = () => {
  if (!hardware.current.connected) throw new Error('Network request failed');
};

export const analytics: Analytics = {
  async sendToMixpanel(events) {
    reached();
    sentEvents.events.push(...events);
  },
  async setMixpanelProfile(...person) {
    reached();
    sentEvents.people.push(person);
  },
  async sendToFirebase(event) {
    reached();
    sentEvents.logged.push(event);
  },
};

import { asc, inArray, sql } from 'drizzle-orm';
import { decision, MOBILE } from '@/constants/analyticsEvents';
import { database } from '@/database/database';
import { newLocalId } from '@/database/localId';
import { mixPanel } from '@/database/tables/account';
import type { IdAndName, User } from '@/database/tables/jsonTypes';
import { analytics, type Properties, type TrackedEvent } from '@/platform/analytics';
import { config } from '@/platform/config';
import { type State, store } from '@/store/store';
import { formatTime } from '@/utils/dates';
import { createTaskQueue } from '@/utils/taskQueue';
import { isOnline } from '../http/client';
import { createSessionGuard } from '../session/sessionGuard';

const userProperties = (user: User): Properties => ({
  Username: user.fullName,
  Name: user.fullName,
  UserEmail: user.email,
  User_Role: user.roleName,
  User_Id: user.id,
  Role_Id: user.roleId,
});

/** What the second service gets to know besides, as it is when the event is sent. */
const prepareAnalyticsProperties = ({ user }: State, properties: Properties): Properties => ({
  ...properties,
  platform_type: MOBILE,
  time_spent: formatTime(user.startTime),
  user_logged_in: user.userInfo ? decision.YES : decision.NO,
  ...(user.userInfo && {
    user_is_staff:
      config.STAFF_EMAIL_DOMAIN !== '' && user.userInfo.email.includes(config.STAFF_EMAIL_DOMAIN),
    user_language: user.language?.name,
  }),
});

const analyticsTrackEvent = ({ properties, ...event }: TrackedEvent) =>
  analytics
    .sendToFirebase({
      ...event,
      properties: prepareAnalyticsProperties(store.getState(), properties),
    })
    .catch((error) => console.log('Error logging event:', error));

/** The first service decides whether events have arrived; the second gets what it gets. */
async function send(events: TrackedEvent[]): Promise<void> {
  await analytics.sendToMixpanel(events);
  for (const event of events) void analyticsTrackEvent(event);
}

/** Keeps an event of a signed-in user until there is a connection. */
async function keep({ id, name, properties }: TrackedEvent, stillSignedIn: () => void) {
  const text = JSON.stringify({ ...properties, time: Date.now() });
  await database.write(async (writer) => {
    stillSignedIn();
    await writer.insert(mixPanel).values({ id, eventName: name, properties: text });
  });
}

async function tell(name: string, given: Properties): Promise<void> {
  const stillSignedIn = createSessionGuard();
  const { userInfo } = store.getState().user;
  const properties = { ...given, ...(userInfo && userProperties(userInfo)) };
  const event = { id: newLocalId(), name, properties };
  if (!userInfo) return send([event]);
  try {
    if (await isOnline()) return await send([event]);
  } catch {
    // A line that breaks is like none.
  }
  await keep(event, stillSignedIn);
}

/**
 * Tells how the application is used: `trackEvent('Add Animal', { EarTag: 'A-104' })`. Nobody waits
 * for it, and it never fails.
 */
export function trackEvent(name: string, properties: Properties = {}): void {
  tell(name, properties).catch((error) => console.log('Error in tracking event', error));
}

/** What the first service takes at once. */
const AT_ONCE = 50;

const keptEvents = () =>
  database.read.select().from(mixPanel).orderBy(asc(sql`rowid`)).limit(AT_ONCE);

async function sendKept(): Promise<void> {
  for (let rows = await keptEvents(); rows.length > 0; rows = await keptEvents()) {
    await send(
      rows.map(({ id, eventName, properties }) => ({
        id,
        name: eventName,
        properties: JSON.parse(properties) as Properties,
      })),
    );
    const ids = rows.map(({ id }) => id);
    await database.write((writer) => writer.delete(mixPanel).where(inArray(mixPanel.id, ids)));
  }
}

const flushes = createTaskQueue();

/** Sends what was kept, oldest first. What does not arrive stays for the next time. */
export const mixPanelPendingDataSync = (): Promise<void> =>
  flushes(sendKept).catch((error) => console.log('mixPanelPendingDataSync error', error));

/** Tells the first service who has signed in. */
export async function setMixpanelUser(user: User, ranch?: IdAndName): Promise<void> {
  const person = {
    $email: user.email,
    Role: user.roleName,
    'User Name': user.fullName,
    $name: user.fullName,
    'Ranch Name': ranch?.name,
    'Ranch Id': ranch?.id,
  };
  await analytics
    .setMixpanelProfile(String(user.id), person)
    .catch((error) => console.log('Error in seting mixpanel user', error));
}

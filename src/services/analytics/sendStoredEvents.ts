import { asc, inArray, sql } from 'drizzle-orm';
import { database } from '@/database/database';
import { mixPanel } from '@/database/tables/unsentAnalyticsEvents';
import type { Properties } from '@/platform/analytics';
import { createAsyncQueue } from '@/utils/promises';
import { sendAnalyticsEvents } from './trackEvent';

/** Maximum number of analytics events that Mixpanel accepts in one request. */
const BATCH_SIZE = 50;

const readStoredEvents = () =>
  database.read.select().from(mixPanel).orderBy(asc(sql`rowid`)).limit(BATCH_SIZE);

async function sendStoredEvents(): Promise<void> {
  for (let rows = await readStoredEvents(); rows.length > 0; rows = await readStoredEvents()) {
    await sendAnalyticsEvents(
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

const sendQueue = createAsyncQueue();

/**
 * Sends the analytics events that were stored without a connection, the oldest first. Events that
 * can't be sent stay stored.
 */
export const mixPanelPendingDataSync = (): Promise<void> =>
  sendQueue(sendStoredEvents).catch((error) => console.log('mixPanelPendingDataSync error', error));

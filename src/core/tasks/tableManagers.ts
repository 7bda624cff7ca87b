import { eq } from 'drizzle-orm';
import { tableManager } from '@/database/tableManager';
import { calendarEntity, calendars } from '@/database/tables/schedule';

export const TaskManager = tableManager(calendars, {
  pendingChange: eq(calendars.isUpdated, true),
});
/** Links from tasks to animals, workers and other records. */
export const TaskLinkManager = tableManager(calendarEntity);

import { eq } from 'drizzle-orm';
import { createTableManager } from '@/database/createTableManager';
import { calendarEntity, calendars } from '@/database/tables/tasks';

export const TaskManager = createTableManager(calendars, {
  pendingChange: eq(calendars.isUpdated, true),
});
/** Links from tasks to animals, workers and other records. */
export const TaskLinkManager = createTableManager(calendarEntity);

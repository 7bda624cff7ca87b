import { eq } from 'drizzle-orm';
import { tableManager } from '@/database/tableManager';
import { calendarEntity, calendars } from '@/database/tables/schedule';

export const TaskManager = tableManager(calendars, {
  pendingChange: eq(calendars.isUpdated, true),
});
/** What tasks are linked to: animals, people, places … */
export const TaskLinkManager = tableManager(calendarEntity);

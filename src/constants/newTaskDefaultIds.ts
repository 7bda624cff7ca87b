/** Id of the task type for plain reminders, which belong to no activity. */
export const DEFAULT_TASK_TYPE_ID = 23;

/** Ids of the duration and the reminder that are preselected for a new calendar event. */
export const DEFAULT_EVENT_DURATION = 1601;
export const DEFAULT_EVENT_REMINDER = 1700;

/** Id of the task type for plain reminders, which belong to no activity. */
export const DEFAULT_TASK_TYPE_ID = 23;

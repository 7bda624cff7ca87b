/** Ids of the status of a task, and of a task for one of its animals, groups or pastures. */
export const morphStatus = {
  PENDING: 1,
  IN_PROGRESS: 2,
  COMPLETED: 3,
  OUTDATED: 4,
  IGNORED: 5,
} as const;

/** Id of the task type for plain reminders, which belong to no activity. */
export const DEFAULT_TASK_TYPE_ID = 23;

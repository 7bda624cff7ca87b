/** Ids of the status that a task has for one of its animals, groups or pastures. */
export const morphStatus = {
  PENDING: 1,
  IN_PROGRESS: 2,
  COMPLETED: 3,
  OUTDATED: 4,
  IGNORED: 5,
} as const;

/** Ids in records that the server defines. */

/**
 * Ids of the animal types. Heifers and bull calves have the same type; `animalGenderId`
 * distinguishes them.
 */
export const animalTypeIds = {
  Bull: 1,
  Cow: 2,
  Heifer: 3,
  Calf: 3,
  replacementHeifer: 4,
  Steer: 5,
} as const;

export const statusIds = { Active: 1, Dead: 2, Sold: 3, Reference: 4 } as const;

/** Ids for the sex of an animal (`animalGenderId`). */
export const genderIds = { BullCalf: 1, Heifer: 2, Steer: 3 } as const;

export const breedStatusIds = { Open: 1, Exposed: 2, Pregnant: 3 } as const;

export const ownerShipIds = { Purchased: 1, Raised: 2 } as const;

/**
 * Values that an activity sets on an animal: `id` for the id column and `name` for the name column
 * beside it.
 */
export const BREEDING_STATUS_OPEN = { id: 1, name: 'Open' } as const;
export const BREEDING_STATUS_EXPOSED = { id: 2, name: 'Exposed' } as const;
export const ANIMAL_GENDER_STEER = { id: 3, name: 'Steer' } as const;
export const ANIMAL_DEAD_STATUS = { id: 2, name: 'Dead' } as const;
export const PROMOTE_TO_BULL = { id: 1, name: 'Bull' } as const;
export const PROMOTE_TO_COW = { id: 2, name: 'Cow' } as const;
export const PROMOTE_TO_REPLACEMENT_HEIFER = { id: 4, name: 'ReplacementHeifer' } as const;
export const DEFAULT_GENDER = { id: 0, name: '' } as const;

/** Ids of the user roles. */
export const ROLE = { OWNER: 1, WORKER: 2 } as const;

/** Ids of the finance types. An income has a customer, an expense has a vendor. */
export const FINANCE_TYPE = { INCOME: 1, EXPENSE: 2 } as const;

/** State of a task for one of its animals, groups or pastures. */
export const morphStatus = {
  PENDING: 1,
  IN_PROGRESS: 2,
  COMPLETED: 3,
  OUTDATED: 4,
  IGNORED: 5,
} as const;

/** Id of the task type for plain reminders, which belong to no activity. */
export const DEFAULT_TASK_TYPE_ID = 23;
/** Ids of the preselected duration and reminder of a new calendar event. */
export const DEFAULT_EVENT_DURATION = 1601;
export const DEFAULT_EVENT_REMINDER = 1700;

/** Ids of two contact reasons: the preselected one, and the request to delete the account. */
export const FEEDBACK_REASON_ID = 2;
export const DELETE_ACCOUNT_ID = 6;

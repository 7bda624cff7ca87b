/** Numbers that records carry and the back end defines. */

/** A young animal is type 3, whether bull calf or heifer: `animalGenderId` tells them apart. */
export const animalTypeIds = {
  Bull: 1,
  Cow: 2,
  Heifer: 3,
  Calf: 3,
  replacementHeifer: 4,
  Steer: 5,
} as const;

export const statusIds = { Active: 1, Dead: 2, Sold: 3, Reference: 4 } as const;

/** The sex of a calf. */
export const genderIds = { BullCalf: 1, Heifer: 2, Steer: 3 } as const;

export const breedStatusIds = { Open: 1, Exposed: 2, Pregnant: 3 } as const;

export const ownerShipIds = { Purchased: 1, Raised: 2 } as const;

/** What an activity writes onto an animal: an id for one field and a name for its neighbour. */
export const BREEDING_STATUS_OPEN = { id: 1, name: 'Open' } as const;
export const BREEDING_STATUS_EXPOSED = { id: 2, name: 'Exposed' } as const;
export const ANIMAL_GENDER_STEER = { id: 3, name: 'Steer' } as const;
export const ANIMAL_DEAD_STATUS = { id: 2, name: 'Dead' } as const;
export const PROMOTE_TO_BULL = { id: 1, name: 'Bull' } as const;
export const PROMOTE_TO_COW = { id: 2, name: 'Cow' } as const;
export const PROMOTE_TO_REPLACEMENT_HEIFER = { id: 4, name: 'ReplacementHeifer' } as const;
export const DEFAULT_GENDER = { id: 0, name: '' } as const;

/** People of a ranch. */
export const ROLE = { OWNER: 1, WORKER: 2 } as const;

/** An income names a customer, an expense a vendor. */
export const FINANCE_TYPE = { INCOME: 1, EXPENSE: 2 } as const;

/** How far a calendar entry is done for the animal, group or pasture it is linked to. */
export const morphStatus = {
  PENDING: 1,
  IN_PROGRESS: 2,
  COMPLETED: 3,
  OUTDATED: 4,
  IGNORED: 5,
} as const;

/** A task without a kind of activity: a plain reminder. */
export const DEFAULT_TASK_TYPE_ID = 23;
/** What a new event has picked in the lists of durations and reminders. */
export const DEFAULT_EVENT_DURATION = 1601;
export const DEFAULT_EVENT_REMINDER = 1700;

/** Among the contact reasons, the one that stands there first, and the one that asks for the account's deletion. */
export const FEEDBACK_REASON_ID = 2;
export const DELETE_ACCOUNT_ID = 6;

export const PURCHASED_OWNERSHIP_ID = 1;
export const RAISED_OWNERSHIP_ID = 2;
export const BREEDING_STATUS = { open: 1, exposed: 2, pregnant: 3 } as const;
export const ANIMAL_GENDER = { bullCalf: 1, heifer: 2 } as const;
export const ANIMAL_TYPE = { bull: 1, cow: 2, calf: 3, replacementHeifer: 4 } as const;

/** Server ids of the roles that a user can have on a ranch. */
export const ROLE = { OWNER: 1, WORKER: 2 } as const;

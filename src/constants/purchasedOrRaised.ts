/**
 * Ids matching the choices in `OWNERSHIP_OPTION`: 1 for purchased, 2 for raised.
 */
export const ownerShipIds = { Purchased: 1, Raised: 2 } as const;

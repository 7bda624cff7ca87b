/** What a signed-in user must be allowed, as the claims of the back end name it. */
export const PERMISSIONS_CONSTANTS = {
  RANCH_OWNER: {
    /** To invite a worker again. */
    WORKER_EMAIL: { CLAIM_TYPE: 'Resend-Invite', CLAIM_VALUE: 'Worker-Resend-Invite' },
  },
  ANIMAL: {
    /** To choose a cow's breeding status from the whole list. */
    COW_STATUS: { CLAIM_TYPE: 'Cow-Status', CLAIM_VALUE: 'Animal-Cow-Status' },
  },
  DRAWER_MENU_ITEMS: {
    REPORTS: { CLAIM_TYPE: 'Report', CLAIM_VALUE: 'Show-Report' },
  },
} as const;

interface Claim {
  claimType: string;
  /** One value or several, as a list or in one text. */
  claimValue: string | readonly string[];
}

export interface Permission {
  CLAIM_TYPE: string;
  CLAIM_VALUE: string;
}

/** It decides what is shown; what is done is up to the back end. */
export const isPermitted = (
  claims: readonly Claim[] | null | undefined,
  { CLAIM_TYPE, CLAIM_VALUE }: Permission,
) =>
  Array.isArray(claims) &&
  claims.some((claim) => claim.claimType === CLAIM_TYPE && claim.claimValue.includes(CLAIM_VALUE));

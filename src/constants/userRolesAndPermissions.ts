import type { Translate } from '@/localization/translationKey';

/** Server ids of the roles that a user can have on a ranch. */
export const ROLE = { OWNER: 1, WORKER: 2 } as const;

const translationKeys = { [ROLE.OWNER]: 'RANCH_OWNER', [ROLE.WORKER]: 'WORKER' } as const;

/**
 * Returns the user's role in the language of the app. The server's `roleName` is not translated.
 */
export const getTranslatedRoleName = (
  { roleId, roleName }: { roleId?: number | null; roleName?: string | null },
  t: Translate,
) => {
  const key = translationKeys[roleId as keyof typeof translationKeys];
  return key ? t(key) : (roleName?.trim() ?? '');
};

/** Permissions that the server can give to a user. */
export const PERMISSIONS_CONSTANTS = {
  RANCH_OWNER: {
    /** Permission to send an invitation to a worker again. */
    WORKER_EMAIL: { CLAIM_TYPE: 'Resend-Invite', CLAIM_VALUE: 'Worker-Resend-Invite' },
  },
  ANIMAL: {
    /** Permission to select any breeding status for a cow. */
    COW_STATUS: { CLAIM_TYPE: 'Cow-Status', CLAIM_VALUE: 'Animal-Cow-Status' },
  },
  DRAWER_MENU_ITEMS: {
    REPORTS: { CLAIM_TYPE: 'Report', CLAIM_VALUE: 'Show-Report' },
  },
} as const;

interface Claim {
  claimType: string;
  /**
   * The rights that belong to `claimType`, such as "List-Report,Show-Report", as a list or as one
   * text.
   */
  claimValue: string | readonly string[];
}

export interface Permission {
  CLAIM_TYPE: string;
  CLAIM_VALUE: string;
}

/**
 * Returns whether the server has given the user a permission. The app uses this only to hide
 * buttons and screens; the server checks every request itself.
 */
export const isPermitted = (
  claims: readonly Claim[] | null | undefined,
  { CLAIM_TYPE, CLAIM_VALUE }: Permission,
) =>
  Array.isArray(claims) &&
  claims.some((claim) => claim.claimType === CLAIM_TYPE && claim.claimValue.includes(CLAIM_VALUE));

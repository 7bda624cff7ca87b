export interface PermissionClaim {
  claimType: string;
  claimValue: string;
}

/** Permissions that a user can have. The app checks permissions by these names. */
export const PERMISSION_CLAIMS = {
  resendInvite: { claimType: 'Resend-Invite', claimValue: 'Worker-Resend-Invite' },
  cowStatus: { claimType: 'Cow-Status', claimValue: 'Animal-Cow-Status' },
  reports: { claimType: 'Report', claimValue: 'Show-Report' },
} satisfies Record<string, PermissionClaim>;

export const OWNER_CLAIMS: PermissionClaim[] = Object.values(PERMISSION_CLAIMS);
export const WORKER_CLAIMS: PermissionClaim[] = [PERMISSION_CLAIMS.cowStatus];

export interface Claim {
  claimType: string;
  claimValue: string;
}

/** Rights that the application asks for by name. */
export const CLAIMS = {
  resendInvite: { claimType: 'Resend-Invite', claimValue: 'Worker-Resend-Invite' },
  cowStatus: { claimType: 'Cow-Status', claimValue: 'Animal-Cow-Status' },
  reports: { claimType: 'Report', claimValue: 'Show-Report' },
} satisfies Record<string, Claim>;

export const OWNER_CLAIMS: Claim[] = Object.values(CLAIMS);
export const WORKER_CLAIMS: Claim[] = [CLAIMS.cowStatus];

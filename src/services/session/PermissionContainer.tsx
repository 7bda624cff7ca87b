import type { ReactNode } from 'react';
import { isPermissionExist } from '@/constants/permissions';
import { useAppSelector } from '@/store/store';

interface Props {
  claimType: string;
  claimValue: string;
  /** Off where everybody may see the content. */
  requireAuth?: boolean;
  /** What the others see. */
  noPermissionContent?: ReactNode;
  children: ReactNode;
}

/**
 * Shows its content to users who hold a claim. It hides, it does not forbid: that is up to the back end.
 * `<PermissionContainer claimType={CLAIM_TYPE} claimValue={CLAIM_VALUE}>…</PermissionContainer>`
 */
export function PermissionContainer({
  claimType,
  claimValue,
  requireAuth = true,
  noPermissionContent = null,
  children,
}: Props) {
  const claims = useAppSelector(({ user }) => user.claims);
  return isPermissionExist(claims, requireAuth, claimType, claimValue)
    ? children
    : noPermissionContent;
}

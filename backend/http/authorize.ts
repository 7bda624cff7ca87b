import type { IncomingHttpHeaders } from 'node:http';
import type { PermissionClaim } from '../catalogue/permissionClaims';
import { OWNER_ROLE_ID } from '../ranch/users';
import type { SharedServices } from '../sharedServices';
import { RanchStore } from '../store/ranchStore';
import { createForbiddenError, createUnauthorizedError } from './apiResponsesAndErrors';
import type { Endpoint } from './defineEndpoint';

const isSameClaim = (a: PermissionClaim, b: PermissionClaim) =>
  a.claimType === b.claimType && a.claimValue === b.claimValue;

/**
 * Returns the user and the session that an access token belongs to. Throws if the user may not call
 * the endpoint. Public endpoints need no access token.
 */
export const authorize = (
  { isPublic, ownerOnly, claim }: Endpoint,
  { authorization = '', 'accept-language': locale }: IncomingHttpHeaders,
  { store, accounts }: SharedServices,
) => {
  const token = authorization.replace(/^Bearer /, '');
  const tokenOwner = accounts.findTokenOwner('access', token);
  const ranch = new RanchStore(store, tokenOwner?.ranch ?? 0, locale);
  const user = tokenOwner && ranch.get('user', tokenOwner.user);
  if (!isPublic) {
    if (!user || user.isDeleted) throw createUnauthorizedError();
    if (ownerOnly && user.roleId !== OWNER_ROLE_ID) throw createForbiddenError();
    if (claim && !user.claims.some((userClaim) => isSameClaim(userClaim, claim)))
      throw createForbiddenError();
  }
  return { token, session: tokenOwner?.session ?? 0, ranch, user };
};

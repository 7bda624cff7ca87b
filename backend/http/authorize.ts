import type { IncomingHttpHeaders } from 'node:http';
import type { PermissionClaim } from '../catalogue/claims';
import { OWNER_ROLE } from '../ranch/users';
import type { SharedServices } from '../services';
import { RanchStore } from '../store/ranchStore';
import type { Endpoint } from './endpoint';
import { forbidden, unauthorized } from './response';

const same = (one: PermissionClaim, other: PermissionClaim) =>
  one.claimType === other.claimType && one.claimValue === other.claimValue;

/** Finds out who asks, and lets in who may; an open endpoint may be asked by nobody in particular. */
export const authorize = (
  { open, owner, claim }: Endpoint,
  { authorization = '', 'accept-language': locale }: IncomingHttpHeaders,
  { store, accounts }: SharedServices,
) => {
  const token = authorization.replace(/^Bearer /, '');
  const holder = accounts.holder('access', token);
  const ranch = new RanchStore(store, holder?.ranch ?? 0, locale);
  const user = holder && ranch.get('user', holder.user);
  if (!open) {
    if (!user || user.isDeleted) throw unauthorized();
    if (owner && user.roleId !== OWNER_ROLE) throw forbidden();
    if (claim && !user.claims.some((own) => same(own, claim))) throw forbidden();
  }
  return { token, session: holder?.session ?? 0, ranch, user };
};

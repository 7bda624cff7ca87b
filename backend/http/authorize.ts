import type { IncomingHttpHeaders } from 'node:http';
import type { Claim } from '../catalogue/claims';
import { OWNER } from '../ranch/users';
import type { Services } from '../services';
import { Ranch } from '../store/ranch';
import type { Endpoint } from './endpoint';
import { forbidden, unauthorized } from './response';

const same = (one: Claim, other: Claim) =>
  one.claimType === other.claimType && one.claimValue === other.claimValue;

/** Finds out who asks, and lets in who may; an open endpoint may be asked by nobody in particular. */
export const authorize = (
  { open, owner, claim }: Endpoint,
  { authorization = '', 'accept-language': locale }: IncomingHttpHeaders,
  { store, accounts }: Services,
) => {
  const token = authorization.replace(/^Bearer /, '');
  const holder = accounts.holder('access', token);
  const ranch = new Ranch(store, holder?.ranch ?? 0, locale);
  const user = holder && ranch.get('user', holder.user);
  if (!open) {
    if (!user || user.isDeleted) throw unauthorized();
    if (owner && user.roleId !== OWNER) throw forbidden();
    if (claim && !user.claims.some((own) => same(own, claim))) throw forbidden();
  }
  return { token, session: holder?.session ?? 0, ranch, user };
};

import { z } from 'zod';
import { getEndpoint, postEndpoint } from '../http/endpoint';
import { existingId } from '../http/existingIds';
import { isLoopbackAddress } from '../http/originCheck';
import { ApiError, apiError, unauthorized } from '../http/response';
import { text } from '../http/valueSchemas';
import { createAppLink } from '../outside/mails';
import { createRanch } from '../ranch/createRanch';
import { addUser, OWNER, startSession, toUserRecord } from '../ranch/users';

const password = text.min(1);
const device = text.min(1);
const platform = z.enum(['android', 'ios']);

/** The ids by which the application names Android and iOS. */
const platformTypeId = z.coerce
  .number()
  .refine((id) => id === 401 || id === 402, 'is the id of no platform');

/**
 * In place of an identity token of the sign-in service comes the e-mail address it would prove. That
 * is no proof, so only who sits at this machine gets in with it.
 */
const addressIn = (authToken: string, from: string) => {
  if (!isLoopbackAddress(from))
    throw apiError('Please sign in with your email address and password.');
  const parsed = z.email().safeParse(authToken);
  if (!parsed.success) throw apiError('The sign-in service does not know this identity.');
  return parsed.data;
};

export const sessionEndpoints = [
  postEndpoint(
    '/account/login',
    { open: true, body: z.strictObject({ email: text, password: text }) },
    (call) => {
      const { accounts, guesses, address, body } = call;
      // Whose password: an own account must not buy further guesses at another.
      const { ranch, user } = accounts.find(body.email) ?? {};
      const guess = [address, ranch, user].join(' ');
      const wait = guesses.wait(guess);
      if (wait > 0) throw apiError('Too many wrong passwords. Try again in $ seconds.', wait);
      const login = accounts.signIn(body.email, body.password);
      guesses.note(guess, !!login);
      if (!login) throw new ApiError(['The email address or the password is not correct.'], 401);
      return startSession(call, login);
    },
  ),
  postEndpoint(
    '/account/social-login',
    {
      open: true,
      body: z.strictObject({
        authToken: text,
        languageId: existingId('language'),
        provider: z.enum(['google', 'apple']),
      }),
    },
    (call) => {
      const { store, accounts, body } = call;
      const email = addressIn(body.authToken, call.address);
      const known = accounts.find(email);
      if (known) return { ...startSession(call, known), isSocialSignup: false };
      const fullName = email.slice(0, email.indexOf('@'));
      const ranch = createRanch(store, '');
      const details = {
        fullName,
        email,
        languageId: body.languageId,
        roleId: OWNER,
        isActive: true,
      };
      const user = addUser(accounts, ranch, details, null);
      return { ...startSession(call, { ranch: ranch.id, user: user.id }), isSocialSignup: true };
    },
  ),
  postEndpoint(
    '/account/refresh',
    { open: true, body: z.strictObject({ accessToken: text, refreshToken: text }) },
    ({ accounts, body }) => {
      const pair = accounts.renew(body.accessToken, body.refreshToken);
      if (!pair) throw apiError('This session has ended.');
      return pair;
    },
  ),
  getEndpoint(
    '/account/user',
    { query: z.strictObject({ platformTypeId }) },
    ({ ranch, user, accounts }) => toUserRecord(ranch, user, accounts),
  ),
  postEndpoint(
    '/account/add-device-detail',
    { body: z.strictObject({ deviceId: device, platform }) },
    ({ accounts, ranch, user, session, body }) => {
      accounts.addDevice({ ranch: ranch.id, user: user.id, session }, body.deviceId);
      return null;
    },
  ),
  postEndpoint(
    '/account/register-token',
    { body: z.strictObject({ token: device, platform }) },
    ({ accounts, ranch, user, session, body }) => {
      accounts.addDevice({ ranch: ranch.id, user: user.id, session }, body.token);
      return null;
    },
  ),
  postEndpoint(
    '/account/logout',
    { open: true, body: z.strictObject({ deviceId: text.nullish() }) },
    ({ accounts, token }) => {
      accounts.endSession(token);
      return null;
    },
  ),

  postEndpoint(
    '/account/forget-password/apps-flyer-v2',
    { open: true, body: z.strictObject({ email: text }) },
    ({ accounts, mails, page, body }) => {
      const login = accounts.find(body.email);
      if (!login) throw apiError('There is no account with this email address.');
      const token = accounts.issue('reset', { ranch: login.ranch, user: login.user, session: 0 });
      const link = createAppLink(page, 'reset-password', { token });
      mails.push({ to: body.email, subject: 'Reset your password', link });
      return null;
    },
  ),
  postEndpoint(
    '/account/reset-password',
    { open: true, body: z.strictObject({ password }) },
    ({ accounts, token, body }) => {
      const login = accounts.redeem('reset', token);
      if (!login) throw unauthorized();
      accounts.setPassword(login, body.password);
      return null;
    },
  ),
  postEndpoint(
    '/account/changePassword',
    { body: z.strictObject({ password }) },
    ({ accounts, ranch, user, session, body }) => {
      accounts.setPassword({ ranch: ranch.id, user: user.id }, body.password, session);
      return null;
    },
  ),
];

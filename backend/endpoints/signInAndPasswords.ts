/*
 * Signs users in by password or social login, renews and ends their sessions, registers their
 * devices and changes their passwords. Each way of signing in works out a login, the pair of ranch
 * id and user id, and hands it to startSession. Failed passwords feed a throttle that is asked
 * before the next password is looked at. Resetting a password spans two requests joined by a
 * token: the first mails it, the second exchanges it for the login.
 */
import { z } from 'zod';
import { createAppLink } from '../fakeServices/sentMails';
import {
  ApiError,
  createBadRequestError,
  createUnauthorizedError,
} from '../http/apiResponsesAndErrors';
import { defineGetEndpoint, definePostEndpoint } from '../http/defineEndpoint';
import { existingIdSchema } from '../http/existingIdSchemas';
import { isLoopbackAddress } from '../http/originCheck';
import { text } from '../http/valueSchemas';
import { createRanch } from '../ranch/createRanch';
import { addUser, OWNER_ROLE_ID, startSession, toUserResponse } from '../ranch/users';

/**
 * Refuses an empty password wherever a new one is chosen. The login body uses plain text, so there
 * an empty entry ends in the ordinary error for a wrong password or address.
 */
const password = text.min(1);
const device = text.min(1);
const platform = z.enum(['android', 'ios']);

/** Id of the phone's operating system: 401 is Android, 402 is iOS. */
const platformTypeId = z.coerce
  .number()
  .refine((id) => id === 401 || id === 402, 'must be the id of a platform');

/**
 * Returns the email address of a user who signs in with Google or Apple. The development server
 * accepts a plain email address in place of the token from Google or Apple. An email address proves
 * nothing, so this sign-in is only allowed from this machine.
 */
const emailOfSocialLogin = (authToken: string, ipAddress: string) => {
  // Comes first, so the text in authToken is not examined at all for requests from other machines.
  if (!isLoopbackAddress(ipAddress))
    throw createBadRequestError('Please sign in with your email address and password.');
  // safeParse reports a bad address as a result instead of throwing, which leaves room for the
  // error message below.
  const parsed = z.email().safeParse(authToken);
  if (!parsed.success)
    throw createBadRequestError('The sign-in service does not know this identity.');
  return parsed.data;
};

export const sessionEndpoints = [
  definePostEndpoint(
    '/account/login',
    { isPublic: true, body: z.strictObject({ email: text, password: text }) },
    (request) => {
      const { accounts, loginThrottle, ipAddress, body } = request;
      // Wrong passwords are counted for each user. Otherwise an attacker could reset the count by
      // signing in to an account of their own.
      const { ranch, user } = accounts.findLogin(body.email) ?? {};
      const throttleKey = [ipAddress, ranch, user].join(' ');
      const wait = loginThrottle.secondsToWait(throttleKey);
      // While a wait is running the request ends here, before the password is checked and before
      // an attempt is recorded. Further tries in that time therefore add nothing to the count.
      if (wait > 0)
        throw createBadRequestError('Too many wrong passwords. Try again in $ seconds.', wait);
      const login = accounts.checkPassword(body.email, body.password);
      // The double negation turns the login or its absence into true or false. The call stands
      // before the throw so that failures are recorded too.
      loginThrottle.recordAttempt(throttleKey, !!login);
      if (!login) throw new ApiError(['The email address or the password is not correct.'], 401);
      return startSession(request, login);
    },
  ),
  definePostEndpoint(
    '/account/social-login',
    {
      isPublic: true,
      body: z.strictObject({
        authToken: text,
        languageId: existingIdSchema('language'),
        provider: z.enum(['google', 'apple']),
      }),
    },
    (request) => {
      const { store, accounts, body } = request;
      const email = emailOfSocialLogin(body.authToken, request.ipAddress);
      const existingLogin = accounts.findLogin(email);
      // Returning users leave here. Everything below happens only at the first sign-in with this
      // address, and isSocialSignup tells the app which of the two it was.
      if (existingLogin) return { ...startSession(request, existingLogin), isSocialSignup: false };
      // The request contains no name, so the text before the @ is used.
      const fullName = email.slice(0, email.indexOf('@'));
      const ranch = createRanch(store, '');
      const details = {
        fullName,
        email,
        languageId: body.languageId,
        roleId: OWNER_ROLE_ID,
        isActive: true,
      };
      // Needs the new ranch from above, because the user is added to it. No password was sent, so
      // null is passed in its place.
      const user = addUser(accounts, ranch, details, null);
      return { ...startSession(request, { ranch: ranch.id, user: user.id }), isSocialSignup: true };
    },
  ),
  definePostEndpoint(
    '/account/refresh',
    { isPublic: true, body: z.strictObject({ accessToken: text, refreshToken: text }) },
    ({ accounts, body }) => {
      // Takes the access token and the refresh token together. Without a new pair the user is told
      // that the session has ended.
      const tokens = accounts.renewTokens(body.accessToken, body.refreshToken);
      if (!tokens) throw createBadRequestError('This session has ended.');
      return tokens;
    },
  ),
  defineGetEndpoint(
    '/account/user',
    { query: z.strictObject({ platformTypeId }) },
    ({ ranch, user, accounts }) => toUserResponse(ranch, user, accounts),
  ),
  definePostEndpoint(
    '/account/add-device-detail',
    { body: z.strictObject({ deviceId: device, platform }) },
    ({ accounts, ranch, user, session, body }) => {
      // Binds the device to this session of the user. The next request calls the same method with
      // its token in place of the device id.
      accounts.addDevice({ ranch: ranch.id, user: user.id, session }, body.deviceId);
      return null;
    },
  ),
  definePostEndpoint(
    '/account/register-token',
    { body: z.strictObject({ token: device, platform }) },
    ({ accounts, ranch, user, session, body }) => {
      accounts.addDevice({ ranch: ranch.id, user: user.id, session }, body.token);
      return null;
    },
  ),
  definePostEndpoint(
    '/account/logout',
    { isPublic: true, body: z.strictObject({ deviceId: text.nullish() }) },
    ({ accounts, token }) => {
      // The session is found by the token of the request itself. The body plays no part in it.
      accounts.endSession(token);
      return null;
    },
  ),

  definePostEndpoint(
    '/account/forget-password/apps-flyer-v2',
    { isPublic: true, body: z.strictObject({ email: text }) },
    ({ accounts, sentMails, appOrigin, body }) => {
      const login = accounts.findLogin(body.email);
      if (!login) throw createBadRequestError('There is no account with this email address.');
      // Issued for the purpose 'reset', the same word with which /account/reset-password redeems
      // it. The two have to match.
      const token = accounts.issueToken('reset', {
        ranch: login.ranch,
        user: login.user,
        session: 0,
      });
      const link = createAppLink(appOrigin, 'reset-password', { token });
      sentMails.push({ to: body.email, subject: 'Reset your password', link });
      return null;
    },
  ),
  definePostEndpoint(
    '/account/reset-password',
    { isPublic: true, body: z.strictObject({ password }) },
    ({ accounts, token, body }) => {
      // The login comes from the redeemed token, so the body holds nothing but the new password.
      // If nothing is redeemed, the request stops before any password is set.
      const login = accounts.redeemToken('reset', token);
      if (!login) throw createUnauthorizedError();
      accounts.setPassword(login, body.password);
      return null;
    },
  ),
  definePostEndpoint(
    '/account/changePassword',
    { body: z.strictObject({ password }) },
    ({ accounts, ranch, user, session, body }) => {
      // The login is built from the signed-in user, so only their own password can change. The
      // session goes along as third argument, unlike in the reset, where there is none.
      accounts.setPassword({ ranch: ranch.id, user: user.id }, body.password, session);
      return null;
    },
  ),
];

/*
 * Handles login, token renewal, devices, logout and changes of password. Password login and social
 * login both end in startSession, which gets a pair of ranch id and user id. Password login first
 * passes a count of wrong guesses; social login may first create a ranch with its owner. A
 * forgotten password takes two requests: one mails a token in a link, the other redeems that token
 * and sets the new password.
 */
import { z } from 'zod';
import { createAppLink } from '../fakeServices/sentMails';
import { defineGet, definePost } from '../http/endpoint';
import { existingIdSchema } from '../http/existingIdSchemas';
import { isLoopbackAddress } from '../http/originCheck';
import { ApiError, badRequest, unauthorized } from '../http/response';
import { text } from '../http/valueSchemas';
import { createRanch } from '../ranch/createRanch';
import { addUser, OWNER_ROLE, startSession, toUserResponse } from '../ranch/users';

/**
 * Applies where a new password is set. The login request takes plain text instead and leaves the
 * judgement to checkPassword.
 */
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
  // The origin is checked before the text is parsed, so a caller from another machine gets the
  // same answer whatever it sends.
  if (!isLoopbackAddress(from))
    throw badRequest('Please sign in with your email address and password.');
  const parsed = z.email().safeParse(authToken);
  if (!parsed.success) throw badRequest('The sign-in service does not know this identity.');
  return parsed.data;
};

export const sessionEndpoints = [
  definePost(
    '/account/login',
    { open: true, body: z.strictObject({ email: text, password: text }) },
    (call) => {
      const { accounts, guesses, address, body } = call;
      // Whose password: an own account must not buy further guesses at another.
      const { ranch, user } = accounts.findLogin(body.email) ?? {};
      const guess = [address, ranch, user].join(' ');
      const wait = guesses.secondsToWait(guess);
      // Thrown before the password is checked, so a try during the waiting time is not recorded
      // and even the right password has to wait.
      if (wait > 0) throw badRequest('Too many wrong passwords. Try again in $ seconds.', wait);
      const login = accounts.checkPassword(body.email, body.password);
      // Successes are recorded as well as failures, and this has to happen before the error below
      // is thrown.
      guesses.recordAttempt(guess, !!login);
      if (!login) throw new ApiError(['The email address or the password is not correct.'], 401);
      return startSession(call, login);
    },
  ),
  definePost(
    '/account/social-login',
    {
      open: true,
      body: z.strictObject({
        authToken: text,
        languageId: existingIdSchema('language'),
        provider: z.enum(['google', 'apple']),
      }),
    },
    (call) => {
      const { store, accounts, body } = call;
      const email = addressIn(body.authToken, call.address);
      const known = accounts.findLogin(email);
      // A known address goes straight to a session. The languageId and the new ranch matter only
      // for a first sign-in.
      if (known) return { ...startSession(call, known), isSocialSignup: false };
      // No name is sent, so the part before the @ serves as one.
      const fullName = email.slice(0, email.indexOf('@'));
      const ranch = createRanch(store, '');
      const details = {
        fullName,
        email,
        languageId: body.languageId,
        roleId: OWNER_ROLE,
        isActive: true,
      };
      // The user is added with null in the place where a password would go, since none is sent
      // here.
      const user = addUser(accounts, ranch, details, null);
      return { ...startSession(call, { ranch: ranch.id, user: user.id }), isSocialSignup: true };
    },
  ),
  definePost(
    '/account/refresh',
    { open: true, body: z.strictObject({ accessToken: text, refreshToken: text }) },
    ({ accounts, body }) => {
      // Both tokens are needed to renew the pair; a falsy result means the session cannot be
      // continued.
      const pair = accounts.renewTokens(body.accessToken, body.refreshToken);
      if (!pair) throw badRequest('This session has ended.');
      return pair;
    },
  ),
  defineGet(
    '/account/user',
    { query: z.strictObject({ platformTypeId }) },
    ({ ranch, user, accounts }) => toUserResponse(ranch, user, accounts),
  ),
  definePost(
    '/account/add-device-detail',
    { body: z.strictObject({ deviceId: device, platform }) },
    ({ accounts, ranch, user, session, body }) => {
      // The device is stored with the session as well as the user. The register-token request
      // below does the same with its token.
      accounts.addDevice({ ranch: ranch.id, user: user.id, session }, body.deviceId);
      return null;
    },
  ),
  definePost(
    '/account/register-token',
    { body: z.strictObject({ token: device, platform }) },
    ({ accounts, ranch, user, session, body }) => {
      accounts.addDevice({ ranch: ranch.id, user: user.id, session }, body.token);
      return null;
    },
  ),
  definePost(
    '/account/logout',
    { open: true, body: z.strictObject({ deviceId: text.nullish() }) },
    ({ accounts, token }) => {
      // Uses the token that came with the call, not a field of the body.
      accounts.endSession(token);
      return null;
    },
  ),

  definePost(
    '/account/forget-password/apps-flyer-v2',
    { open: true, body: z.strictObject({ email: text }) },
    ({ accounts, mails, page, body }) => {
      const login = accounts.findLogin(body.email);
      if (!login) throw badRequest('There is no account with this email address.');
      // The token is bound to the login found by email address, so the later reset request needs
      // to send neither address nor user id.
      const token = accounts.issueToken('reset', {
        ranch: login.ranch,
        user: login.user,
        session: 0,
      });
      const link = createAppLink(page, 'reset-password', { token });
      mails.push({ to: body.email, subject: 'Reset your password', link });
      return null;
    },
  ),
  definePost(
    '/account/reset-password',
    { open: true, body: z.strictObject({ password }) },
    ({ accounts, token, body }) => {
      // The token from the mailed link arrives as the token of the call, not in the body.
      // Redeeming it yields the login whose password is set.
      const login = accounts.redeemToken('reset', token);
      if (!login) throw unauthorized();
      accounts.setPassword(login, body.password);
      return null;
    },
  ),
  definePost(
    '/account/changePassword',
    { body: z.strictObject({ password }) },
    ({ accounts, ranch, user, session, body }) => {
      // Passes the current session as third argument, while the reset above has no session to
      // pass.
      accounts.setPassword({ ranch: ranch.id, user: user.id }, body.password, session);
      return null;
    },
  ),
];

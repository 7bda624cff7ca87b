/*
 * Covers the two ways into an account: registering as the owner of a new ranch, and accepting an
 * invitation as a worker. Both set a password and finish with a session, so the user is signed in
 * at once. Registering also mails a link whose token is later checked by the confirm request. A
 * worker's token was issued with the invitation and tells which ranch and user it belongs to.
 */
import { z } from 'zod';
import { translate } from '../catalogue/translations';
import { createBadRequestError } from '../http/apiResponsesAndErrors';
import { defineGetEndpoint, definePostEndpoint } from '../http/defineEndpoint';
import { existingIdSchema } from '../http/existingIdSchemas';
import { id, text } from '../http/valueSchemas';
import { createRanch } from '../ranch/createRanch';
import { addUser, OWNER_ROLE_ID, startSession } from '../ranch/users';
import { RanchStore } from '../store/ranchStore';
import {
  createConfirmationLink,
  markEmailAddressAsConfirmed,
} from '../webPages/emailConfirmationPage';

/** Possible answers when the app asks new users where they have heard of it. */
const CHANNELS = [
  'Search Engine',
  'Social Media',
  'Friend or Neighbor',
  'Veterinarian',
  'Trade Show',
  'Magazine',
  'Other',
];

const password = text.min(1);
const name = text.min(1);

/**
 * The ids of the channels are their positions in CHANNELS plus one: 'Search Engine' is 1 and
 * 'Other' is 7. Moving an entry changes its id, so new ones fit best at the end.
 */
export const signUpEndpoints = [
  defineGetEndpoint('/common/Channels', { isPublic: true }, ({ locale }) =>
    CHANNELS.map((name, index) => ({ id: index + 1, name: translate(locale, name) })),
  ),
  definePostEndpoint(
    '/account/email-exist',
    { isPublic: true, body: z.strictObject({ email: text }) },
    ({ accounts, body }) => {
      // Succeeds with null when the address is registered and fails when it is not.
      if (!accounts.findLogin(body.email))
        throw createBadRequestError('This email address is not registered yet.');
      return null;
    },
  ),
  definePostEndpoint(
    '/account/register',
    {
      isPublic: true,
      body: z.strictObject({
        fullName: name,
        ranch: name,
        email: z.email(),
        password,
        languageId: existingIdSchema('language'),
        // The answer to "Where have you heard of the app?" is optional, because the app doesn't
        // show the possible answers yet.
        channelId: z.union([id, z.literal('')]).nullish(),
        channelNote: text,
      }),
    },
    (request) => {
      const { store, accounts, sentMails, apiUrl, appOrigin, body } = request;
      // The ranch has to exist first, because the owner is added to it.
      const ranch = createRanch(store, body.ranch);
      const { fullName, email, languageId } = body;
      const user = addUser(
        accounts,
        ranch,
        { fullName, email, languageId, roleId: OWNER_ROLE_ID },
        body.password,
      );
      // The same pair goes into the token and the session, so the mailed link and the sign-in
      // concern the same user.
      const login = { ranch: ranch.id, user: user.id };
      const token = accounts.issueToken('confirm', { ...login, session: 0 });
      const link = createConfirmationLink(apiUrl, { token, userId: user.id, page: appOrigin });
      sentMails.push({ to: email, subject: 'Confirm your email address', link });
      // The session starts without waiting for the link in the mail to be opened.
      return startSession(request, login);
    },
  ),
  defineGetEndpoint(
    '/account/confirm',
    { isPublic: true, query: z.strictObject({ token: text, userId: z.coerce.number() }) },
    (request) => {
      if (!markEmailAddressAsConfirmed(request, request.query))
        throw createBadRequestError('This link is no longer valid.');
      return null;
    },
  ),
  definePostEndpoint(
    '/account/worker/confirm',
    {
      isPublic: true,
      body: z.strictObject({
        password,
        fullName: name,
        languageId: existingIdSchema('language'),
        token: text,
        userId: id,
      }),
    },
    (request) => {
      const { accounts, store, body } = request;
      const { userId, fullName, languageId } = body;
      // Yields the login for which the invitation was issued, or nothing if the token is not
      // accepted.
      const invitedLogin = accounts.redeemToken('invite', body.token);
      // Optional chaining lets one test cover both failures: without a login, undefined differs
      // from the sent userId, just as the id of another user does. After it, invitedLogin is known
      // to exist.
      if (invitedLogin?.user !== userId)
        throw createBadRequestError('This invitation is no longer valid.');
      const changes = { fullName, languageId, isActive: true, isEmailVerified: true };
      // The request is public, so the ranch is taken from the invitation's login and its store is
      // opened here.
      new RanchStore(store, invitedLogin.ranch).update('user', userId, changes);
      // The password goes to the accounts, while name, language and the two flags went to the user
      // record above.
      accounts.setPassword(invitedLogin, body.password);
      return startSession(request, invitedLogin);
    },
  ),
];

import { z } from 'zod';
import { translate } from '../catalogue/translations';
import { defineGet, definePost } from '../http/endpoint';
import { existingIdSchema } from '../http/existingIdSchemas';
import { badRequest } from '../http/response';
import { id, text } from '../http/valueSchemas';
import { createRanch } from '../ranch/createRanch';
import { addUser, OWNER_ROLE, startSession } from '../ranch/users';
import { RanchStore } from '../store/ranchStore';
import { confirmationLink, confirmEmailAddress } from '../webPages/emailConfirmationPage';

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

export const signUpEndpoints = [
  defineGet('/common/Channels', { isPublic: true }, ({ locale }) =>
    CHANNELS.map((name, index) => ({ id: index + 1, name: translate(locale, name) })),
  ),
  definePost(
    '/account/email-exist',
    { isPublic: true, body: z.strictObject({ email: text }) },
    ({ accounts, body }) => {
      if (!accounts.findLogin(body.email))
        throw badRequest('This email address is not registered yet.');
      return null;
    },
  ),
  definePost(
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
      const ranch = createRanch(store, body.ranch);
      const { fullName, email, languageId } = body;
      const user = addUser(
        accounts,
        ranch,
        { fullName, email, languageId, roleId: OWNER_ROLE },
        body.password,
      );
      const login = { ranch: ranch.id, user: user.id };
      const token = accounts.issueToken('confirm', { ...login, session: 0 });
      const link = confirmationLink(apiUrl, { token, userId: user.id, page: appOrigin });
      sentMails.push({ to: email, subject: 'Confirm your email address', link });
      return startSession(request, login);
    },
  ),
  defineGet(
    '/account/confirm',
    { isPublic: true, query: z.strictObject({ token: text, userId: z.coerce.number() }) },
    (request) => {
      if (!confirmEmailAddress(request, request.query))
        throw badRequest('This link is no longer valid.');
      return null;
    },
  ),
  definePost(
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
      const invitedLogin = accounts.redeemToken('invite', body.token);
      if (invitedLogin?.user !== userId) throw badRequest('This invitation is no longer valid.');
      const changes = { fullName, languageId, isActive: true, isEmailVerified: true };
      new RanchStore(store, invitedLogin.ranch).update('user', userId, changes);
      accounts.setPassword(invitedLogin, body.password);
      return startSession(request, invitedLogin);
    },
  ),
];

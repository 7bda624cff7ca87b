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
  defineGet('/common/Channels', { open: true }, ({ locale }) =>
    CHANNELS.map((name, index) => ({ id: index + 1, name: translate(locale, name) })),
  ),
  definePost(
    '/account/email-exist',
    { open: true, body: z.strictObject({ email: text }) },
    ({ accounts, body }) => {
      if (!accounts.findLogin(body.email))
        throw badRequest('This email address is not registered yet.');
      return null;
    },
  ),
  definePost(
    '/account/register',
    {
      open: true,
      body: z.strictObject({
        fullName: name,
        ranch: name,
        email: z.email(),
        password,
        languageId: existingIdSchema('language'),
        // No form offers the channels yet.
        channelId: z.union([id, z.literal('')]).nullish(),
        channelNote: text,
      }),
    },
    (call) => {
      const { store, accounts, mails, apiUrl, page, body } = call;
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
      const link = confirmationLink(apiUrl, { token, userId: user.id, page });
      mails.push({ to: email, subject: 'Confirm your email address', link });
      return startSession(call, login);
    },
  ),
  defineGet(
    '/account/confirm',
    { open: true, query: z.strictObject({ token: text, userId: z.coerce.number() }) },
    (call) => {
      if (!confirmEmailAddress(call, call.query)) throw badRequest('This link is no longer valid.');
      return null;
    },
  ),
  definePost(
    '/account/worker/confirm',
    {
      open: true,
      body: z.strictObject({
        password,
        fullName: name,
        languageId: existingIdSchema('language'),
        token: text,
        userId: id,
      }),
    },
    (call) => {
      const { accounts, store, body } = call;
      const { userId, fullName, languageId } = body;
      const invited = accounts.redeemToken('invite', body.token);
      if (invited?.user !== userId) throw badRequest('This invitation is no longer valid.');
      const signedUp = { isActive: true, isEmailVerified: true };
      new RanchStore(store, invited.ranch).update('user', userId, {
        fullName,
        languageId,
        ...signedUp,
      });
      accounts.setPassword(invited, body.password);
      return startSession(call, invited);
    },
  ),
];

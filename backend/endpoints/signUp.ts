import { z } from 'zod';
import { translate } from '../catalogue/translations';
import { getEndpoint, postEndpoint } from '../http/endpoint';
import { existingId } from '../http/existingIds';
import { apiError } from '../http/response';
import { id, text } from '../http/valueSchemas';
import { confirmationLink, confirmEmailAddress } from '../outside/emailConfirmation';
import { createRanch } from '../ranch/createRanch';
import { addUser, OWNER, startSession } from '../ranch/users';
import { Ranch } from '../store/ranch';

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
  getEndpoint('/common/Channels', { open: true }, ({ locale }) =>
    CHANNELS.map((name, index) => ({ id: index + 1, name: translate(locale, name) })),
  ),
  postEndpoint(
    '/account/email-exist',
    { open: true, body: z.strictObject({ email: text }) },
    ({ accounts, body }) => {
      if (!accounts.find(body.email)) throw apiError('This email address is not registered yet.');
      return null;
    },
  ),
  postEndpoint(
    '/account/register',
    {
      open: true,
      body: z.strictObject({
        fullName: name,
        ranch: name,
        email: z.email(),
        password,
        languageId: existingId('language'),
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
        { fullName, email, languageId, roleId: OWNER },
        body.password,
      );
      const login = { ranch: ranch.id, user: user.id };
      const token = accounts.issue('confirm', { ...login, session: 0 });
      const link = confirmationLink(apiUrl, { token, userId: user.id, page });
      mails.push({ to: email, subject: 'Confirm your email address', link });
      return startSession(call, login);
    },
  ),
  getEndpoint(
    '/account/confirm',
    { open: true, query: z.strictObject({ token: text, userId: z.coerce.number() }) },
    (call) => {
      if (!confirmEmailAddress(call, call.query)) throw apiError('This link is no longer valid.');
      return null;
    },
  ),
  postEndpoint(
    '/account/worker/confirm',
    {
      open: true,
      body: z.strictObject({
        password,
        fullName: name,
        languageId: existingId('language'),
        token: text,
        userId: id,
      }),
    },
    (call) => {
      const { accounts, store, body } = call;
      const { userId, fullName, languageId } = body;
      const invited = accounts.redeem('invite', body.token);
      if (invited?.user !== userId) throw apiError('This invitation is no longer valid.');
      const signedUp = { isActive: true, isEmailVerified: true };
      new Ranch(store, invited.ranch).change('user', userId, { fullName, languageId, ...signedUp });
      accounts.setPassword(invited, body.password);
      return startSession(call, invited);
    },
  ),
];

import { z } from 'zod';
import { say } from '../catalogue/translations';
import { refuse } from '../http/answer';
import { get, post } from '../http/endpoint';
import { idOf } from '../http/references';
import { id, text } from '../http/values';
import { confirmAddress, confirmationLink } from '../outside/confirmation';
import { foundRanch } from '../ranch/foundRanch';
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
  get('/common/Channels', { open: true }, ({ locale }) =>
    CHANNELS.map((name, index) => ({ id: index + 1, name: say(locale, name) })),
  ),
  post(
    '/account/email-exist',
    { open: true, body: z.strictObject({ email: text }) },
    ({ accounts, body }) => {
      if (!accounts.find(body.email)) throw refuse('This email address is not registered yet.');
      return null;
    },
  ),
  post(
    '/account/register',
    {
      open: true,
      body: z.strictObject({
        fullName: name,
        ranch: name,
        email: z.email(),
        password,
        languageId: idOf('language'),
        // No form offers the channels yet.
        channelId: z.union([id, z.literal('')]).nullish(),
        channelNote: text,
      }),
    },
    (call) => {
      const { store, accounts, mails, apiUrl, page, body } = call;
      const ranch = foundRanch(store, body.ranch);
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
  get(
    '/account/confirm',
    { open: true, query: z.strictObject({ token: text, userId: z.coerce.number() }) },
    (call) => {
      if (!confirmAddress(call, call.query)) throw refuse('This link is no longer valid.');
      return null;
    },
  ),
  post(
    '/account/worker/confirm',
    {
      open: true,
      body: z.strictObject({
        password,
        fullName: name,
        languageId: idOf('language'),
        token: text,
        userId: id,
      }),
    },
    (call) => {
      const { accounts, store, body } = call;
      const { userId, fullName, languageId } = body;
      const invited = accounts.redeem('invite', body.token);
      if (invited?.user !== userId) throw refuse('This invitation is no longer valid.');
      const signedUp = { isActive: true, isEmailVerified: true };
      new Ranch(store, invited.ranch).change('user', userId, { fullName, languageId, ...signedUp });
      accounts.setPassword(invited, body.password);
      return startSession(call, invited);
    },
  ),
];

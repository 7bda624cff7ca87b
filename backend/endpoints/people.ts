/*
 * Defines the requests for listing, inviting, editing and deleting the users of a ranch. Two
 * stores are kept in step: the accounts, which the handlers look up by email address, and the
 * ranch's own user records. They share a login pair of ranch id and user id. One edit path serves
 * two forms, and the presence of ranchName decides whether the sender's own profile or a worker's
 * is changed. Adding a worker and resending an invitation both end in the same helper, which
 * queues the mail.
 */
import { z } from 'zod';
import {
  changedRecordsPage,
  getEndpoint,
  postEndpoint,
  type RequestContext,
} from '../http/endpoint';
import { existingId } from '../http/existingIds';
import { apiError, forbidden } from '../http/response';
import { frontendBatchId, id, paging, text, watermark } from '../http/valueSchemas';
import { createAppLink } from '../outside/mails';
import { addUser, OWNER, toWorkerRecord, WORKER } from '../ranch/users';
import type { Stored } from '../store/ranch';
import type { User } from '../store/records';

/**
 * Refuses a user whose isActive is already set, so both the first invitation and a resend pass the
 * same check. The link carries the new token with the email address, name and user id, and the
 * mail is only pushed onto call.mails here.
 */
const invite = (call: RequestContext<undefined, unknown>, user: Stored<User>) => {
  if (user.isActive) throw apiError('$ has signed up already.', user.fullName);
  const login = { ranch: call.ranch.id, user: user.id };
  // Comes before issue, so that this call cannot affect the token made on the next line.
  call.accounts.recall('invite', login);
  const token = call.accounts.issue('invite', { ...login, session: 0 });
  const link = createAppLink(call.page, 'confirm-completion-email', {
    token,
    Email: user.email,
    FullName: user.fullName,
    userId: user.id,
  });
  call.mails.push({ to: user.email, subject: `${call.user.fullName} invites you`, link });
};

/**
 * The strict object refuses unknown keys. The password may be left out here, while workerProfile
 * requires the key but accepts null.
 */
const ownProfile = z.strictObject({
  userId: id,
  fullName: text.min(1),
  languageId: existingId('language'),
  ranchName: text.min(1),
  password: text.optional(),
});

const workerProfile = z.strictObject({
  userId: id,
  fullName: text.min(1),
  email: z.email(),
  password: text.nullable(),
  status: z.boolean(),
});

const editOwnProfile = (call: RequestContext<undefined, z.output<typeof ownProfile>>) => {
  const { ranch, user, accounts, body } = call;
  // The id in the body has to be the sender's own; the changes below then use user.id.
  if (body.userId !== user.id) throw apiError('Nobody else can change this profile.');
  ranch.change('user', user.id, { fullName: body.fullName, languageId: body.languageId });
  const { name } = ranch.existing('ranch', ranch.id);
  // For anyone but the owner a differing ranchName is ignored without an error. An unchanged name
  // causes no write to the ranch record.
  if (user.roleId === OWNER && name !== body.ranchName) {
    ranch.change('ranch', ranch.id, { name: body.ranchName });
  }
  const login = { ranch: ranch.id, user: user.id };
  // A missing or empty password leaves the current one in place. The session of this call goes
  // along as third argument, which editWorker does not pass.
  if (body.password) accounts.setPassword(login, body.password, call.session);
  return null;
};

const editWorker = (call: RequestContext<undefined, z.output<typeof workerProfile>>) => {
  const { ranch, accounts, body } = call;
  if (call.user.roleId !== OWNER) throw forbidden();
  const login = { ranch: ranch.id, user: body.userId };
  const worker = ranch.present('user', body.userId);
  // The lookup runs only for a changed address, because an unchanged one would find the worker's
  // own login and be refused. The account gets the new address here and the user record gets it in
  // the last step.
  if (worker.email !== body.email) {
    if (accounts.find(body.email)) throw apiError('This email address is already registered.');
    accounts.setEmail(login, body.email);
  }
  if (body.password) accounts.setPassword(login, body.password);
  // Only a sign-up changes the status: what the phone sends may be an old copy.
  const { fullName, email } = body;
  return toWorkerRecord(ranch, ranch.change('user', worker.id, { fullName, email }));
};

/**
 * Looks at the raw body before a schema has been chosen, so it must cope with any value. The null
 * test is needed because typeof null is 'object', and the in operator throws on null.
 */
const hasRanchName = (sent: unknown) =>
  typeof sent === 'object' && sent !== null && 'ranchName' in sent;

export const peopleEndpoints = [
  getEndpoint(
    '/account/workers',
    {
      now: true,
      query: z.strictObject({ ...paging, ModifiedOn: watermark.default(0) }),
    },
    (call) => {
      const { ranch, query } = call;
      // The page holds the changed users, while total is counted separately from the same
      // ModifiedOn, so it need not equal the length of the page.
      const users = changedRecordsPage('user', call);
      return {
        users: users.map((user) => toWorkerRecord(ranch, user)),
        total: ranch.count('user', query.ModifiedOn),
      };
    },
  ),
  postEndpoint(
    '/account/add/worker/apps-flyer-v2',
    {
      owner: true,
      body: z.strictObject({
        fullName: text.min(1),
        email: z.email(),
        role: z.literal(WORKER),
        languageId: existingId('language'),
        frontendBatchId: frontendBatchId.optional(),
      }),
    },
    (call) => {
      // Takes frontendBatchId out of the stored details and renames role to roleId. What remains
      // is fullName, email and languageId.
      const { role: roleId, frontendBatchId, ...details } = call.body;
      const user = call.ranch.once(
        'user',
        frontendBatchId,
        details,
        () => {
          // The invitation is sent inside this callback, so it goes out only when a user is added.
          // The callback that corrects the name sends nothing.
          const invited = addUser(call.accounts, call.ranch, { ...details, roleId }, null);
          invite(call, invited);
          return invited;
        },
        // The name was corrected between two tries.
        ({ id }) => call.ranch.change('user', id, { fullName: details.fullName }),
      );
      return toWorkerRecord(call.ranch, user);
    },
  ),
  postEndpoint(
    '/account/worker/resend-invite',
    { owner: true, body: z.strictObject({ userId: id }) },
    (call) => {
      invite(call, call.ranch.present('user', call.body.userId));
      return null;
    },
  ),
  postEndpoint(
    '/account/delete-user',
    { owner: true, body: z.strictObject({ email: text }) },
    ({ accounts, ranch, user, body }) => {
      const login = accounts.find(body.email);
      // One condition covers three cases: an unknown address (undefined differs from the ranch
      // id), a login of another ranch, and the sender's own login. All three get the same message.
      if (login?.ranch !== ranch.id || login.user === user.id) {
        throw apiError('There is no worker with this email address.');
      }
      // Both removals use the login found above: first the account, then the user record with the
      // same id.
      accounts.remove(login);
      ranch.remove('user', login.user);
      return null;
    },
  ),
  postEndpoint(
    '/account/edit/user',
    { body: (sent) => (hasRanchName(sent) ? ownProfile : workerProfile) },
    (call) => {
      const { body } = call;
      // The in test narrows the union of the two body types, and spreading call with the narrowed
      // body gives each helper the type it expects.
      if ('ranchName' in body) return editOwnProfile({ ...call, body });
      return editWorker({ ...call, body });
    },
  ),
];

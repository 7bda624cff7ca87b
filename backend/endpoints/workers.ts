import { z } from 'zod';
import { createAppLink } from '../fakeServices/sentMails';
import { changedRecordsPage, defineGet, definePost, type RequestContext } from '../http/endpoint';
import { existingIdSchema } from '../http/existingIdSchemas';
import { badRequest, forbidden } from '../http/response';
import { frontendBatchId, id, pagingFields, text, watermark } from '../http/valueSchemas';
import { addUser, OWNER_ROLE, toWorkerResponse, WORKER_ROLE } from '../ranch/users';
import type { StoredRecord } from '../store/ranchStore';
import type { User } from '../store/records';

const invite = (call: RequestContext<undefined, unknown>, user: StoredRecord<User>) => {
  if (user.isActive) throw badRequest('$ has signed up already.', user.fullName);
  const login = { ranch: call.ranch.id, user: user.id };
  call.accounts.revokeTokens('invite', login);
  const token = call.accounts.issueToken('invite', { ...login, session: 0 });
  const link = createAppLink(call.page, 'confirm-completion-email', {
    token,
    Email: user.email,
    FullName: user.fullName,
    userId: user.id,
  });
  call.mails.push({ to: user.email, subject: `${call.user.fullName} invites you`, link });
};

const ownProfile = z.strictObject({
  userId: id,
  fullName: text.min(1),
  languageId: existingIdSchema('language'),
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
  if (body.userId !== user.id) throw badRequest('Nobody else can change this profile.');
  ranch.update('user', user.id, { fullName: body.fullName, languageId: body.languageId });
  const { name } = ranch.getOrThrow('ranch', ranch.id);
  if (user.roleId === OWNER_ROLE && name !== body.ranchName) {
    ranch.update('ranch', ranch.id, { name: body.ranchName });
  }
  const login = { ranch: ranch.id, user: user.id };
  if (body.password) accounts.setPassword(login, body.password, call.session);
  return null;
};

const editWorker = (call: RequestContext<undefined, z.output<typeof workerProfile>>) => {
  const { ranch, accounts, body } = call;
  if (call.user.roleId !== OWNER_ROLE) throw forbidden();
  const login = { ranch: ranch.id, user: body.userId };
  const worker = ranch.getUndeleted('user', body.userId);
  if (worker.email !== body.email) {
    if (accounts.findLogin(body.email))
      throw badRequest('This email address is already registered.');
    accounts.setEmail(login, body.email);
  }
  if (body.password) accounts.setPassword(login, body.password);
  // Only a sign-up changes the status: what the phone sends may be an old copy.
  const { fullName, email } = body;
  return toWorkerResponse(ranch, ranch.update('user', worker.id, { fullName, email }));
};

const hasRanchName = (sent: unknown) =>
  typeof sent === 'object' && sent !== null && 'ranchName' in sent;

export const workerEndpoints = [
  defineGet(
    '/account/workers',
    {
      now: true,
      query: z.strictObject({ ...pagingFields, ModifiedOn: watermark.default(0) }),
    },
    (call) => {
      const { ranch, query } = call;
      const users = changedRecordsPage('user', call);
      return {
        users: users.map((user) => toWorkerResponse(ranch, user)),
        total: ranch.count('user', query.ModifiedOn),
      };
    },
  ),
  definePost(
    '/account/add/worker/apps-flyer-v2',
    {
      owner: true,
      body: z.strictObject({
        fullName: text.min(1),
        email: z.email(),
        role: z.literal(WORKER_ROLE),
        languageId: existingIdSchema('language'),
        frontendBatchId: frontendBatchId.optional(),
      }),
    },
    (call) => {
      const { role: roleId, frontendBatchId, ...details } = call.body;
      const user = call.ranch.addOnce(
        'user',
        frontendBatchId,
        details,
        () => {
          const invited = addUser(call.accounts, call.ranch, { ...details, roleId }, null);
          invite(call, invited);
          return invited;
        },
        // The name was corrected between two tries.
        ({ id }) => call.ranch.update('user', id, { fullName: details.fullName }),
      );
      return toWorkerResponse(call.ranch, user);
    },
  ),
  definePost(
    '/account/worker/resend-invite',
    { owner: true, body: z.strictObject({ userId: id }) },
    (call) => {
      invite(call, call.ranch.getUndeleted('user', call.body.userId));
      return null;
    },
  ),
  definePost(
    '/account/delete-user',
    { owner: true, body: z.strictObject({ email: text }) },
    ({ accounts, ranch, user, body }) => {
      const login = accounts.findLogin(body.email);
      if (login?.ranch !== ranch.id || login.user === user.id) {
        throw badRequest('There is no worker with this email address.');
      }
      accounts.removeLogin(login);
      ranch.remove('user', login.user);
      return null;
    },
  ),
  definePost(
    '/account/edit/user',
    { body: (sent) => (hasRanchName(sent) ? ownProfile : workerProfile) },
    (call) => {
      const { body } = call;
      if ('ranchName' in body) return editOwnProfile({ ...call, body });
      return editWorker({ ...call, body });
    },
  ),
];

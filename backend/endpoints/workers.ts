import { z } from 'zod';
import { createAppLink } from '../fakeServices/sentMails';
import { createBadRequestError, createForbiddenError } from '../http/apiResponsesAndErrors';
import {
  defineGetEndpoint,
  definePostEndpoint,
  findChangedRecordsPage,
  type RequestContext,
} from '../http/defineEndpoint';
import { existingIdSchema } from '../http/existingIdSchemas';
import { frontendBatchId, id, pagingFields, text, watermark } from '../http/valueSchemas';
import { addUser, OWNER_ROLE_ID, toWorkerResponse, WORKER_ROLE_ID } from '../ranch/users';
import type { StoredRecord } from '../store/ranchStore';
import type { User } from '../store/recordTypes';

const sendInvitation = (request: RequestContext<undefined, unknown>, user: StoredRecord<User>) => {
  if (user.isActive) throw createBadRequestError('$ has signed up already.', user.fullName);
  const login = { ranch: request.ranch.id, user: user.id };
  request.accounts.revokeTokens('invite', login);
  const token = request.accounts.issueToken('invite', { ...login, session: 0 });
  const link = createAppLink(request.appOrigin, 'confirm-completion-email', {
    token,
    Email: user.email,
    FullName: user.fullName,
    userId: user.id,
  });
  request.sentMails.push({ to: user.email, subject: `${request.user.fullName} invites you`, link });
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

const editOwnProfile = (request: RequestContext<undefined, z.output<typeof ownProfile>>) => {
  const { ranch, user, accounts, body } = request;
  if (body.userId !== user.id) throw createBadRequestError('Nobody else can change this profile.');
  ranch.update('user', user.id, { fullName: body.fullName, languageId: body.languageId });
  const { name } = ranch.getOrThrow('ranch', ranch.id);
  if (user.roleId === OWNER_ROLE_ID && name !== body.ranchName) {
    ranch.update('ranch', ranch.id, { name: body.ranchName });
  }
  const login = { ranch: ranch.id, user: user.id };
  if (body.password) accounts.setPassword(login, body.password, request.session);
  return null;
};

const editWorker = (request: RequestContext<undefined, z.output<typeof workerProfile>>) => {
  const { ranch, accounts, body } = request;
  if (request.user.roleId !== OWNER_ROLE_ID) throw createForbiddenError();
  const login = { ranch: ranch.id, user: body.userId };
  const worker = ranch.getUndeleted('user', body.userId);
  if (worker.email !== body.email) {
    if (accounts.findLogin(body.email))
      throw createBadRequestError('This email address is already registered.');
    accounts.setEmail(login, body.email);
  }
  if (body.password) accounts.setPassword(login, body.password);
  // The worker's `status` in the request is ignored, because it may be outdated on the phone. A
  // worker only becomes active by signing up.
  const { fullName, email } = body;
  return toWorkerResponse(ranch, ranch.update('user', worker.id, { fullName, email }));
};

const hasRanchName = (body: unknown) =>
  typeof body === 'object' && body !== null && 'ranchName' in body;

export const workerEndpoints = [
  defineGetEndpoint(
    '/account/workers',
    {
      returnsWatermark: true,
      query: z.strictObject({ ...pagingFields, ModifiedOn: watermark.default(0) }),
    },
    (request) => {
      const { ranch, query } = request;
      const users = findChangedRecordsPage('user', request);
      return {
        users: users.map((user) => toWorkerResponse(ranch, user)),
        total: ranch.count('user', query.ModifiedOn),
      };
    },
  ),
  definePostEndpoint(
    '/account/add/worker/apps-flyer-v2',
    {
      ownerOnly: true,
      body: z.strictObject({
        fullName: text.min(1),
        email: z.email(),
        role: z.literal(WORKER_ROLE_ID),
        languageId: existingIdSchema('language'),
        frontendBatchId: frontendBatchId.optional(),
      }),
    },
    (request) => {
      const { role: roleId, frontendBatchId, ...details } = request.body;
      const user = request.ranch.addOnce(
        'user',
        frontendBatchId,
        // The server identifies a worker by the e-mail address.
        { ...details, name: details.email },
        () => {
          const invited = addUser(request.accounts, request.ranch, { ...details, roleId }, null);
          sendInvitation(request, invited);
          return invited;
        },
        // When the app repeats the request that adds a worker, the request can contain a corrected
        // name.
        ({ id }) => request.ranch.update('user', id, { fullName: details.fullName }),
      );
      return toWorkerResponse(request.ranch, user);
    },
  ),
  definePostEndpoint(
    '/account/worker/resend-invite',
    { ownerOnly: true, body: z.strictObject({ userId: id }) },
    (request) => {
      sendInvitation(request, request.ranch.getUndeleted('user', request.body.userId));
      return null;
    },
  ),
  definePostEndpoint(
    '/account/delete-user',
    { ownerOnly: true, body: z.strictObject({ email: text }) },
    ({ accounts, ranch, user, body }) => {
      const login = accounts.findLogin(body.email);
      if (login?.ranch !== ranch.id || login.user === user.id) {
        throw createBadRequestError('There is no worker with this email address.');
      }
      accounts.removeLogin(login);
      ranch.remove('user', login.user);
      return null;
    },
  ),
  definePostEndpoint(
    '/account/edit/user',
    { body: (data) => (hasRanchName(data) ? ownProfile : workerProfile) },
    (request) => {
      const { body } = request;
      if ('ranchName' in body) return editOwnProfile({ ...request, body });
      return editWorker({ ...request, body });
    },
  ),
];

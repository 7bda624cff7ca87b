/*
 * Creates the link that confirms an email address and serves the page that it opens. The link
 * carries the token, the user and the application's address; the route reads them back, lets
 * `confirmAddress` mark the user as verified, and shows the outcome with a button to the
 * application. The link appends `/confirmed` to `apiUrl`, while the route is `/api/confirmed`, so
 * `apiUrl` has to end in `/api`.
 */
import type { FastifyInstance } from 'fastify';
import { z } from 'zod';
import { isOwn } from '../http/visitors';
import type { Services } from '../services';
import { Ranch } from '../store/ranch';

interface Link {
  token: string;
  userId: number;
}

/** Works more than once: mail programs open links before people do. */
export const confirmAddress = ({ accounts, store }: Services, { token, userId }: Link) => {
  const login = accounts.holder('confirm', token);
  // Also covers an unknown token, for which `login` is undefined.
  if (login?.user !== userId) return false;
  // The ranch comes from the token's login, never from the link.
  new Ranch(store, login.ranch).change('user', login.user, { isEmailVerified: true });
  return true;
};

/** `page` is where the application was when somebody signed up. */
export const confirmationLink = (apiUrl: string, { page, ...link }: Link & { page: string }) =>
  `${apiUrl}/confirmed?${new URLSearchParams({ ...link, userId: String(link.userId), page })}`;

/**
 * The keys are texts because the route turns the boolean result into a string to choose one.
 */
const SAYS = {
  true: ['Your email address is confirmed', 'Your ranch is ready for you.'],
  false: ['This link is no longer valid', 'You can use Ranch Records all the same.'],
} as const;

/**
 * Inserts its arguments unescaped, so callers must pass fixed texts and a bare origin or path.
 */
const html = ([title, text]: readonly [string, string], page: string) => `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${title}</title>
<style>
  body { margin: 0; min-height: 100vh; display: grid; place-content: center; justify-items: center;
    font: 16px/1.5 Rubik, system-ui, sans-serif; color: #14213d; text-align: center; }
  h1 { font-size: 22px; font-weight: 500; margin: 0 20px 8px; }
  p { margin: 0 20px 28px; }
  a { display: block; min-width: 240px; padding: 14px 24px; border-radius: 99px; background: #1f5fd0;
    color: #fff; text-decoration: none; font-weight: 500; }
</style>
<h1>${title}</h1>
<p>${text}</p>
<a href="${page}">Open Ranch Records</a>
`;

const text = z.string().default('');
/**
 * Missing fields get defaults and lead to the "no longer valid" page, but a `userId` that is not a
 * number makes `parse` throw.
 */
const query = z.object({ token: text, userId: z.coerce.number().default(0), page: text });

/** What the link of the first mail opens. */
export const serveConfirmation = (app: FastifyInstance, services: Services) => {
  app.get('/api/confirmed', async (request, reply) => {
    const { page, ...link } = query.parse(request.query);
    const says = SAYS[`${confirmAddress(services, link)}`];
    // The link may have been changed on its way: it leads nowhere but to this machine.
    const home = isOwn(page, request.socket.localAddress) ? new URL(page).origin : '/';
    return reply.type('text/html; charset=utf-8').send(html(says, home));
  });
};

import type { FastifyInstance } from 'fastify';
import { z } from 'zod';
import { isOwnOrigin } from '../http/originCheck';
import type { SharedServices } from '../services';
import { RanchStore } from '../store/ranchStore';
import { htmlPage } from './htmlPage';

interface Link {
  token: string;
  userId: number;
}

/** Works more than once: mail programs open links before people do. */
export const confirmEmailAddress = (
  { accounts, store }: SharedServices,
  { token, userId }: Link,
) => {
  const login = accounts.holder('confirm', token);
  if (login?.user !== userId) return false;
  new RanchStore(store, login.ranch).update('user', login.user, { isEmailVerified: true });
  return true;
};

/** `page` is where the application was when somebody signed up. */
export const confirmationLink = (apiUrl: string, { page, ...link }: Link & { page: string }) =>
  `${apiUrl}/confirmed?${new URLSearchParams({ ...link, userId: String(link.userId), page })}`;

const SAYS = {
  true: { title: 'Your email address is confirmed', text: 'Your ranch is ready for you.' },
  false: { title: 'This link is no longer valid', text: 'You can use Ranch Records all the same.' },
};

const text = z.string().default('');
const query = z.object({ token: text, userId: z.coerce.number().default(0), page: text });

/** What the link of the first mail opens. */
export const serveConfirmationPage = (app: FastifyInstance, services: SharedServices) => {
  app.get('/api/confirmed', async (request, reply) => {
    const { page: from, ...link } = query.parse(request.query);
    const says = SAYS[`${confirmEmailAddress(services, link)}`];
    // The link may have been changed on its way: it leads nowhere but to this machine.
    const home = isOwnOrigin(from, request.socket.localAddress) ? new URL(from).origin : '/';
    const end = `<a href="${home}">Open Ranch Records</a>`;
    return reply.type('text/html; charset=utf-8').send(htmlPage({ ...says, end }));
  });
};

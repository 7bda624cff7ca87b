import type { FastifyInstance } from 'fastify';
import { z } from 'zod';
import { isOriginOnThisMachine } from '../http/originCheck';
import type { SharedServices } from '../sharedServices';
import { RanchStore } from '../store/ranchStore';
import { createHtmlPage } from './htmlPage';

interface ConfirmationLink {
  token: string;
  userId: number;
}

/**
 * Marks a user's email address as confirmed. The link in the mail can be used several times,
 * because some mail programs open links before the user does.
 */
export const markEmailAddressAsConfirmed = (
  { accounts, store }: SharedServices,
  { token, userId }: ConfirmationLink,
) => {
  const login = accounts.findTokenOwner('confirm', token);
  if (login?.user !== userId) return false;
  new RanchStore(store, login.ranch).update('user', login.user, { isEmailVerified: true });
  return true;
};

/**
 * Returns the link by which a user confirms the email address. `page` is the URL of the app, to
 * which the confirmation page has a link.
 */
export const createConfirmationLink = (
  apiUrl: string,
  { page, ...link }: ConfirmationLink & { page: string },
) => `${apiUrl}/confirmed?${new URLSearchParams({ ...link, userId: String(link.userId), page })}`;

const PAGE_TEXTS = {
  true: { title: 'Your email address is confirmed', text: 'Your ranch is ready for you.' },
  false: { title: 'This link is no longer valid', text: 'You can use Ranch Records all the same.' },
};

const text = z.string().default('');
const query = z.object({ token: text, userId: z.coerce.number().default(0), page: text });

/**
 * Serves the web page that opens when a user taps the link in the mail that confirms the email
 * address.
 */
export const serveConfirmationPage = (app: FastifyInstance, services: SharedServices) => {
  app.get('/api/confirmed', async (request, reply) => {
    const { page, ...link } = query.parse(request.query);
    const texts = PAGE_TEXTS[`${markEmailAddressAsConfirmed(services, link)}`];
    // An attacker could change the URL `page` in the link, so only URLs on this machine are
    // accepted.
    const appUrl = isOriginOnThisMachine(page, request.socket.localAddress)
      ? new URL(page).origin
      : '/';
    const end = `<a href="${appUrl}">Open Ranch Records</a>`;
    return reply.type('text/html; charset=utf-8').send(createHtmlPage({ ...texts, end }));
  });
};

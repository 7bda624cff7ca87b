import { type RouteName, routes } from '@/screens/routes';

export interface DeepLinkTarget {
  screen: RouteName;
  params: Record<string, string>;
}

/**
 * Returns the token from a link exactly as the link contains it, because decoding would change some
 * of its characters.
 */
const rawToken = (link: string) => link.match(/token=(.*?)&Email/)?.[1];

/**
 * Returns the screen that the app opens for a link from an email. Returns `undefined` if the link
 * is incomplete or not meant for the app.
 */
export function parseDeepLink(link: string): DeepLinkTarget | undefined {
  // `URLSearchParams` expects only the part of a link after the "?". Here it gets the whole link
  // and therefore misreads the name of the first parameter, which the app doesn't need.
  const fields = new URLSearchParams(link);
  const field = (name: string) => fields.get(name) ?? '';
  switch (field('redirectTo')) {
    case 'confirm-completion-email': {
      const params = {
        token: rawToken(link) ?? '',
        userId: field('userId'),
        // Decoding a link turns each "+" in an email address into a space. Email addresses contain
        // no spaces, so each space can be turned back.
        Email: field('Email').replace(/ /g, '+'),
        FullName: field('FullName'),
      };
      return Object.values(params).every(Boolean)
        ? { screen: routes.WorkerSignup, params }
        : undefined;
    }
    case 'reset-password': {
      const token = field('token');
      return token ? { screen: routes.ResetPassword, params: { token } } : undefined;
    }
    default:
      return undefined;
  }
}

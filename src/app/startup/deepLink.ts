import { type RouteName, routes } from '@/screens/routes';

export interface DeepLinkTarget {
  screen: RouteName;
  params: Record<string, string>;
}

/**
 * Returns the token exactly as written in the link, because decoding would change some characters.
 */
const rawToken = (link: string) => link.match(/token=(.*?)&Email/)?.[1];

/**
 * Returns the screen that a link from a mail opens. Returns `undefined` for other links and
 * incomplete ones.
 */
export function parseDeepLink(link: string): DeepLinkTarget | undefined {
  // The address before the "?" becomes part of the first parameter's name, which is not needed.
  const fields = new URLSearchParams(link);
  const field = (name: string) => fields.get(name) ?? '';
  switch (field('redirectTo')) {
    case 'confirm-completion-email': {
      const params = {
        token: rawToken(link) ?? '',
        userId: field('userId'),
        // Decoding has turned "+" into a space, which email addresses can't contain.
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

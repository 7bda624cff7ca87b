import { type RouteName, routes } from '@/screens/routes';

export interface DeepLinkTarget {
  screen: RouteName;
  params: Record<string, string>;
}

/** The token as it stands in the link: decoding would change some of its signs. */
const rawToken = (link: string) => link.match(/token=(.*?)&Email/)?.[1];

/** Where the link of a mail leads; nothing for one that is no such link or not whole. */
export function parseDeepLink(link: string): DeepLinkTarget | undefined {
  // The address before the "?" counts as a part of the first field's name.
  const fields = new URLSearchParams(link);
  const field = (name: string) => fields.get(name) ?? '';
  switch (field('redirectTo')) {
    case 'confirm-completion-email': {
      const params = {
        token: rawToken(link) ?? '',
        userId: field('userId'),
        // An address holds no blank: it was a plus sign.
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

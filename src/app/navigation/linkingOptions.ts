import {
  findFocusedRoute,
  type LinkingOptions,
  type ParamListBase,
} from '@react-navigation/native';
// `browserBack` must be imported before the navigators, because its listener for the browser's back
// button must run before theirs.
import '@/platform/browserBack';

/** Returns the address of a screen: "Add Expense / Income" becomes "/add-expense-income". */
const toAddress = (name: string) =>
  `/${name
    .replace(/([a-z])([A-Z])/g, '$1-$2')
    .replace(/[^A-Za-z]+/g, '-')
    .toLowerCase()}`;

/**
 * Lets the browser's back and forward buttons move between screens. Addresses contain only the name
 * of the screen and not its parameters, so the app always starts with the first screen. Phones have
 * no addresses, and links in mails are handled by `useDeepLinks`.
 */
export const linkingOptions: LinkingOptions<ParamListBase> = {
  prefixes: [],
  getPathFromState: (state) => toAddress(findFocusedRoute(state)?.name ?? ''),
  getStateFromPath: () => undefined,
  getInitialURL: () => null,
  subscribe: () => () => {},
};

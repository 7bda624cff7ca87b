import {
  findFocusedRoute,
  type LinkingOptions,
  type ParamListBase,
} from '@react-navigation/native';
// Hears of the browser's "back" before the navigators, which begin to listen when they are drawn.
import '@/platform/browserBack';

/** "Add Expense / Income" stands at "/add-expense-income". */
const address = (name: string) =>
  `/${name
    .replace(/([a-z])([A-Z])/g, '$1-$2')
    .replace(/[^A-Za-z]+/g, '-')
    .toLowerCase()}`;

/**
 * Lets a browser's back and forward buttons move between screens. An address only names its screen:
 * what it was opened with stays in memory, so a new start begins at the first screen. Phones have
 * no addresses, and links from mails come another way.
 */
export const linkingOptions: LinkingOptions<ParamListBase> = {
  prefixes: [],
  getPathFromState: (state) => address(findFocusedRoute(state)?.name ?? ''),
  getStateFromPath: () => undefined,
  getInitialURL: () => null,
  subscribe: () => () => {},
};

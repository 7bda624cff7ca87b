import {
  findFocusedRoute,
  type LinkingOptions,
  type ParamListBase,
} from '@react-navigation/native';
// `browserBack` must be imported before the navigation library, so that its listener for the
// browser's back button runs first.
import '@/platform/browserBack';

/**
 * Returns the address of a screen in the browser: the screen "Add Expense / Income" has the address
 * "/add-expense-income".
 */
const toAddress = (name: string) =>
  `/${name
    .replace(/([a-z])([A-Z])/g, '$1-$2')
    .replace(/[^A-Za-z]+/g, '-')
    .toLowerCase()}`;

/**
 * Lets the browser's back and forward buttons move between the app's screens. The address in the
 * browser contains only the name of a screen and not, for example, which animal it shows. After a
 * reload, the app therefore starts with the first screen.
 */
export const browserAddressesOfScreens: LinkingOptions<ParamListBase> = {
  prefixes: [],
  getPathFromState: (state) => toAddress(findFocusedRoute(state)?.name ?? ''),
  getStateFromPath: () => undefined,
  getInitialURL: () => null,
  subscribe: () => () => {},
};

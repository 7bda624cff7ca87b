import type { RouteKey } from '@/screens/routes';
import { canOpenScreen } from './screenPermissions';
import { accountMenu, managementMenu } from './tabsMenuAndOtherScreens';

const reports = { claimType: 'Report', claimValue: 'List-Report,Show-Report' };

/** The screens that a user can open from the menu, directly or through another screen. */
const screens: RouteKey[] = [
  ...[...managementMenu, ...accountMenu].map(({ route }) => route),
  'ReportsInventory',
  'WorkerDetail',
  'ConfigurationSetup',
  'AddRanch',
];
const reportScreens = ['Reports', 'ReportsInventory'];
const ownerScreens = ['UserManagement', 'ContactUs', 'Configuration'];
const nestedOwnerScreens = ['WorkerDetail', 'ConfigurationSetup', 'AddRanch'];

test.each([
  ['the owner', 1, [reports], []],
  ['an owner without the claim', 1, undefined, reportScreens],
  ['an owner with another claim', 1, [{ ...reports, claimValue: 'List-Animal' }], reportScreens],
  ['a worker', 2, [], [...reportScreens, ...ownerScreens, ...nestedOwnerScreens]],
  ['a worker with the claim', 2, [reports], [...ownerScreens, ...nestedOwnerScreens]],
])('%s can open only permitted screens', (_, roleId, claims, deniedScreens) => {
  const user = { userInfo: { roleId }, claims } as never;
  expect(screens.filter((route) => !canOpenScreen(user, route)).sort()).toEqual(
    deniedScreens.sort(),
  );
});

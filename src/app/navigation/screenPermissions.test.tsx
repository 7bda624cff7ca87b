import type { RouteKey } from '@/screens/routes';
import { canOpenScreen } from './screenPermissions';
import { accountMenu, managementMenu } from './screens';

const reports = { claimType: 'Report', claimValue: 'List-Report,Show-Report' };

/** What the menu leads to, and what stands behind that. */
const screens: RouteKey[] = [
  ...[...managementMenu, ...accountMenu].map(({ route }) => route),
  'ReportsInventory',
  'WorkerDetail',
  'ConfigurationSetup',
  'AddRanch',
];
const ofReports = ['Reports', 'ReportsInventory'];
const ofOwners = ['UserManagement', 'ContactUs', 'Configuration'];
const behind = ['WorkerDetail', 'ConfigurationSetup', 'AddRanch'];

test.each([
  ['the owner', 1, [reports], []],
  ['an owner without the claim', 1, undefined, ofReports],
  ['an owner with another claim', 1, [{ ...reports, claimValue: 'List-Animal' }], ofReports],
  ['a worker', 2, [], [...ofReports, ...ofOwners, ...behind]],
  ['a worker with the claim', 2, [reports], [...ofOwners, ...behind]],
])('%s opens only what is for them, by the menu or a push', (_, roleId, claims, closed) => {
  const user = { userInfo: { roleId }, claims } as never;
  expect(screens.filter((route) => !canOpenScreen(user, route)).sort()).toEqual(closed.sort());
});

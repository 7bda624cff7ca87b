import { isPermitted, PERMISSIONS_CONSTANTS, type Permission } from '@/constants/permissions';
import { ROLE } from '@/constants/serverIds';
import type { RouteKey } from '@/screens/routes';
import type { State } from '@/store/store';

const REPORTS = PERMISSIONS_CONSTANTS.DRAWER_MENU_ITEMS.REPORTS;

/**
 * Who may open a screen, whatever leads there: the menu, a push, another screen. Those that are not
 * named here are for everybody on the ranch.
 */
const rights: Partial<Record<RouteKey, 'owner' | Permission>> = {
  AddRanch: 'owner',
  UserManagement: 'owner',
  WorkerDetail: 'owner',
  ContactUs: 'owner',
  Configuration: 'owner',
  ConfigurationSetup: 'owner',
  Reports: REPORTS,
  ReportsInventory: REPORTS,
};

export const canOpenScreen = ({ userInfo, claims }: State['user'], route: RouteKey): boolean => {
  const right = rights[route];
  if (!right) return true;
  return right === 'owner' ? userInfo?.roleId === ROLE.OWNER : isPermitted(claims, right);
};

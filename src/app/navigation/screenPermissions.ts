import { isPermitted, PERMISSIONS_CONSTANTS, type Permission } from '@/constants/permissions';
import { ROLE } from '@/constants/serverIds';
import type { RouteKey } from '@/screens/routes';
import type { State } from '@/store/store';

const REPORTS = PERMISSIONS_CONSTANTS.DRAWER_MENU_ITEMS.REPORTS;

/**
 * The users who may open a screen: owners of the ranch, or users with a certain permission. All
 * users may open the screens that are not listed here.
 */
const requirements: Partial<Record<RouteKey, 'owner' | Permission>> = {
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
  const requirement = requirements[route];
  if (!requirement) return true;
  return requirement === 'owner'
    ? userInfo?.roleId === ROLE.OWNER
    : isPermitted(claims, requirement);
};

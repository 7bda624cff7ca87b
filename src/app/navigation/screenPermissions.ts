import {
  isPermitted,
  PERMISSIONS_CONSTANTS,
  type Permission,
  ROLE,
} from '@/constants/userRolesAndPermissions';
import type { RouteKey } from '@/screens/routes';
import type { State } from '@/store/store';

const REPORTS = PERMISSIONS_CONSTANTS.DRAWER_MENU_ITEMS.REPORTS;

/**
 * Screens that only some users may open: either only owners of the ranch, or only users with a
 * certain permission. Every user may open the screens that are not listed here.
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

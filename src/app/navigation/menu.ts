import type { IconName } from '@/components/icons/icons';
import { ROLE } from '@/constants/ids';
import { isPermitted, PERMISSIONS_CONSTANTS } from '@/constants/permissions';
import type { RouteKey } from '@/constants/routes';
import type { TranslationKey } from '@/localization/translationKey';
import type { State } from '@/store/store';

export interface Entry {
  title: TranslationKey;
  icon: IconName;
  route: RouteKey;
  params?: object;
  isNew?: boolean;
  /** Only the ranch's owner sees it. */
  owner?: boolean;
  /** Only who holds this claim sees it. */
  claim?: { CLAIM_TYPE: string; CLAIM_VALUE: string };
}

export const management: Entry[] = [
  { title: 'CATTLE', icon: 'cow', route: 'Cattle' },
  { title: 'SCHEDULER', icon: 'calendar', route: 'Calenders', isNew: true },
  {
    title: 'ACTIVITIES',
    icon: 'add',
    route: 'Activities',
    params: { bottomNavigation: true },
  },
  { title: 'PASTURES', icon: 'fence', route: 'PastureManagement' },
  { title: 'GROUPS', icon: 'group', route: 'GroupManagement' },
  {
    title: 'REPORTS',
    icon: 'reports',
    route: 'Reports',
    claim: PERMISSIONS_CONSTANTS.DRAWER_MENU_ITEMS.REPORTS,
  },
  { title: 'FINANCE', icon: 'finance', route: 'FinanceManagement' },
  { title: 'WORKERS', icon: 'workers', route: 'UserManagement', owner: true },
  { title: 'HISTORY', icon: 'history', route: 'Timeline', params: { bottomNavigation: true } },
  { title: 'CONTACT_US', icon: 'contact', route: 'ContactUs', owner: true },
  { title: 'CONFIGURATION', icon: 'settings', route: 'Configuration', isNew: true, owner: true },
];

export const account: Entry[] = [
  { title: 'MY_PROFILE', icon: 'user', route: 'MyProfile' },
  { title: 'PRIVACY_POLICY', icon: 'privacy', route: 'PrivacyPolicy' },
];

/** Owners who signed up with Google or Apple haven't been asked for their ranch's name yet. */
export const lacksRanch = ({ user: { userInfo, ranch } }: State) =>
  userInfo?.roleId === ROLE.OWNER && !ranch?.id && !userInfo.ranchName;

/** Whether somebody may see an entry at all. */
export const isOpenTo =
  ({ userInfo, claims }: State['user']) =>
  ({ owner, claim }: Entry) =>
    (!owner || userInfo?.roleId === ROLE.OWNER) && (!claim || isPermitted(claims, claim));

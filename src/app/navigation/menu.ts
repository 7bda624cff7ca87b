import type { IconName } from '@/components/icons/icons';
import type { TranslationKey } from '@/localization/translationKey';
import type { RouteKey } from '@/screens/routes';

export interface Entry {
  title: TranslationKey;
  icon: IconName;
  route: RouteKey;
  params?: object;
  isNew?: boolean;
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
  { title: 'REPORTS', icon: 'reports', route: 'Reports' },
  { title: 'FINANCE', icon: 'finance', route: 'FinanceManagement' },
  { title: 'WORKERS', icon: 'workers', route: 'UserManagement' },
  { title: 'HISTORY', icon: 'history', route: 'Timeline', params: { bottomNavigation: true } },
  { title: 'CONTACT_US', icon: 'contact', route: 'ContactUs' },
  { title: 'CONFIGURATION', icon: 'settings', route: 'Configuration', isNew: true },
];

export const account: Entry[] = [
  { title: 'MY_PROFILE', icon: 'user', route: 'MyProfile' },
  { title: 'PRIVACY_POLICY', icon: 'privacy', route: 'PrivacyPolicy' },
];

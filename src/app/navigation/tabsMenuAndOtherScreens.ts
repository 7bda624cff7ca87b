import type { ComponentType } from 'react';
import type { IconName } from '@/components/icons/icons';
import type { TranslationKey } from '@/localization/translationKey';
import type { ServerDefinedFormKind } from '@/screens/activities/settingsByServerDefinedForm';
import { DashboardScreen } from '@/screens/dashboard/DashboardScreen';
import type { RouteKey } from '@/screens/routes';
import { lazyScreen } from './lazyScreen';

export interface ScreenDefinition {
  route: RouteKey;
  component: ComponentType;
  /**
   * Title that a screen has while the device has no connection. Only for screens whose content
   * comes from the internet.
   */
  onlineTitle?: TranslationKey;
}

const herd = lazyScreen(async () => (await import('@/screens/herd/HerdScreen')).HerdScreen);

const chooseActivity = lazyScreen(
  async () => (await import('@/screens/activities/choose/ChooseActivity')).ChooseActivity,
);

const history = lazyScreen(
  async () => (await import('@/screens/activities/history/HistoryScreen')).HistoryScreen,
);

const notifications = lazyScreen(
  async () => (await import('@/screens/notifications/NotificationsScreen')).NotificationsScreen,
);

/**
 * The tabs at the bottom of the screen, from left to right. The code of each tab except the first
 * is loaded when it is needed.
 */
export const homeTabs: readonly (ScreenDefinition & { title: TranslationKey; icon: IconName })[] = [
  {
    route: 'Dashboard',
    title: 'DASHBOARD',
    icon: 'dashboard',
    component: DashboardScreen,
  },
  { route: 'Cattle', title: 'CATTLE', icon: 'cow', component: herd },
  {
    route: 'Activities',
    title: 'ACTIVITIES',
    icon: 'add',
    component: chooseActivity,
  },
  {
    route: 'Timeline',
    title: 'HISTORY',
    icon: 'history',
    component: history,
  },
  {
    route: 'Notification',
    title: 'Notification',
    icon: 'bell',
    component: notifications,
  },
];

const animal = lazyScreen(async () => (await import('@/screens/animal/AnimalScreen')).AnimalScreen);
const addAnimal = lazyScreen(
  async () => (await import('@/screens/animal/AddOrEditAnimalScreen')).AddOrEditAnimalScreen,
);

const pedigree = lazyScreen(
  async () => (await import('@/screens/animal/PedigreeScreen')).PedigreeScreen,
);

const privacyPolicy = lazyScreen(
  async () => (await import('@/screens/privacyPolicy/PrivacyPolicy')).PrivacyPolicy,
);

const weighing = () => import('@/screens/activities/kinds/Weighing');
const promotion = () => import('@/screens/activities/kinds/Promotion');
const form = (kind: ServerDefinedFormKind) =>
  lazyScreen(async () =>
    (
      await import('@/screens/activities/createServerDefinedFormScreen')
    ).createServerDefinedFormScreen(kind),
  );
const activities = {
  promoteToBull: lazyScreen(async () => (await promotion()).PromoteToBull),
  promoteToCow: lazyScreen(async () => (await promotion()).PromoteToCow),
  deadAnimal: lazyScreen(
    async () => (await import('@/screens/activities/kinds/DeadAnimal')).DeadAnimal,
  ),
  weightMeasurement: lazyScreen(async () => (await weighing()).WeightMeasurement),
  weaning: lazyScreen(async () => (await weighing()).Weaning),
  yearling: lazyScreen(async () => (await weighing()).Yearling),
  sale: lazyScreen(async () => (await import('@/screens/activities/kinds/Sale')).Sale),
  breeding: lazyScreen(async () => (await import('@/screens/activities/kinds/Breeding')).Breeding),
  pregnancyCheck: lazyScreen(
    async () => (await import('@/screens/activities/kinds/PregnancyCheck')).PregnancyCheck,
  ),
  calving: lazyScreen(async () => (await import('@/screens/activities/kinds/Calving')).Calving),
  pastureMaintenance: lazyScreen(
    async () => (await import('@/screens/activities/kinds/PastureMaintenance')).PastureMaintenance,
  ),
  castration: lazyScreen(
    async () => (await import('@/screens/activities/kinds/Castration')).Castration,
  ),
  pastureMovement: lazyScreen(
    async () =>
      (await import('@/screens/activities/kinds/PastureAndGroupMovement')).PastureMovement,
  ),
  groupMovement: lazyScreen(
    async () => (await import('@/screens/activities/kinds/PastureAndGroupMovement')).GroupMovement,
  ),
};

const groups = lazyScreen(async () => (await import('@/screens/groups/GroupsScreen')).GroupsScreen);
const group = lazyScreen(async () => (await import('@/screens/groups/GroupDetail')).GroupDetail);

const places = lazyScreen(
  async () => (await import('@/screens/pastures/PasturesScreen')).PasturesScreen,
);
const place = lazyScreen(
  async () => (await import('@/screens/pastures/PastureScreen')).PastureScreen,
);
const addPlace = lazyScreen(
  async () => (await import('@/screens/pastures/AddPastureScreen')).AddPastureScreen,
);

const workers = lazyScreen(
  async () => (await import('@/screens/workers/WorkersScreen')).WorkersScreen,
);
const worker = lazyScreen(
  async () => (await import('@/screens/workers/WorkerDetail')).WorkerDetail,
);
const task = lazyScreen(
  async () => (await import('@/screens/scheduler/TaskDetailsScreen')).TaskDetailsScreen,
);

const money = lazyScreen(
  async () => (await import('@/screens/finance/FinanceScreen')).FinanceScreen,
);
const addMoney = lazyScreen(
  async () => (await import('@/screens/finance/AddFinanceRecordScreen')).AddFinanceRecordScreen,
);
const reports = lazyScreen(
  async () => (await import('@/screens/reports/ReportsScreen')).ReportsScreen,
);
const report = lazyScreen(
  async () => (await import('@/screens/reports/ReportDownloadScreen')).ReportDownloadScreen,
);

const scheduler = lazyScreen(
  async () => (await import('@/screens/scheduler/SchedulerScreen')).SchedulerScreen,
);
const event = lazyScreen(
  async () => (await import('@/screens/scheduler/EventEditorScreen')).EventEditorScreen,
);
const eventAnimals = lazyScreen(
  async () =>
    (await import('@/screens/scheduler/SelectEventAnimalsScreen')).SelectEventAnimalsScreen,
);
const knowledge = lazyScreen(
  async () => (await import('@/screens/knowledge/TutorialVideosScreen')).TutorialVideosScreen,
);
const profile = lazyScreen(
  async () =>
    (await import('@/screens/profile/ProfileAndPreferencesScreen')).ProfileAndPreferencesScreen,
);
const editProfile = lazyScreen(
  async () => (await import('@/screens/profile/EditProfileScreen')).EditProfileScreen,
);
const preferences = lazyScreen(
  async () => (await import('@/screens/preferences/RanchPreferencesScreen')).RanchPreferencesScreen,
);
const configuration = lazyScreen(
  async () => (await import('@/screens/editableLists/EditableListsScreen')).EditableListsScreen,
);
const list = lazyScreen(
  async () => (await import('@/screens/editableLists/ListValuesScreen')).ListValuesScreen,
);
const contact = lazyScreen(
  async () => (await import('@/screens/contact/ContactScreen')).ContactScreen,
);
const deleteAccount = lazyScreen(
  async () =>
    (await import('@/screens/profile/RequestAccountDeletionScreen')).RequestAccountDeletionScreen,
);

const addRanch = lazyScreen(
  async () => (await import('@/screens/setup/RanchAndFirstAnimalSetup')).AddRanchScreen,
);

/** All screens that cover the tabs while they are open. */
export const screens: readonly ScreenDefinition[] = [
  { route: 'AddRanch', component: addRanch },
  { route: 'AnimalDetails', component: animal },
  { route: 'AddAnimal', component: addAnimal },
  { route: 'ChooseActivity', component: chooseActivity },
  { route: 'AnimalListing', component: herd },
  { route: 'PastureMovement', component: activities.pastureMovement },
  { route: 'GroupMovement', component: activities.groupMovement },
  { route: 'Treatment', component: form('treatment') },
  { route: 'BreedingSoundnessExam', component: form('breedingSoundnessExam') },
  { route: 'RecordHeat', component: form('recordHeat') },
  { route: 'MilkingSession', component: form('milkingSession') },
  { route: 'Withdrawal', component: form('withdrawal') },
  { route: 'Vaccination', component: form('vaccination') },
  { route: 'BodyConditionScore', component: form('bodyConditionScore') },
  { route: 'MilkEvaluation', component: form('milkEvaluation') },
  { route: 'SemenCollection', component: form('semenCollection') },
  { route: 'Feeding', component: form('feeding') },
  { route: 'PromoteToReplacementHeifer', component: form('replacementHeifer') },
  { route: 'WeightMeasurement', component: activities.weightMeasurement },
  { route: 'Sale', component: activities.sale },
  { route: 'AddGroupActivity', component: activities.groupMovement },
  { route: 'Castration', component: activities.castration },
  { route: 'WeaningActivity', component: activities.weaning },
  { route: 'Yearling', component: activities.yearling },
  { route: 'Breeding', component: activities.breeding },
  { route: 'PregnancyCheck', component: activities.pregnancyCheck },
  { route: 'Calving', component: activities.calving },
  { route: 'PastureManagement', component: places },
  { route: 'AddNewPasture', component: addPlace },
  { route: 'UserManagement', component: workers },
  { route: 'DetailPasture', component: place },
  { route: 'WorkerDetail', component: worker },
  { route: 'GroupManagement', component: groups },
  { route: 'Reports', component: reports },
  { route: 'ReportsInventory', component: report },
  { route: 'ContactUs', component: contact },
  { route: 'DeleteAccount', component: deleteAccount },
  { route: 'MyProfile', component: profile },
  { route: 'EditProfile', component: editProfile },
  { route: 'GroupDetail', component: group },
  { route: 'Observation', component: form('observation') },
  { route: 'DeadRecord', component: activities.deadAnimal },
  { route: 'PromoteToBull', component: activities.promoteToBull },
  { route: 'PromoteToCow', component: activities.promoteToCow },
  { route: 'FinanceManagement', component: money },
  { route: 'AddFinanceRecord', component: addMoney },
  { route: 'RanchPreferences', component: preferences },
  { route: 'PastureMaintenance', component: activities.pastureMaintenance },
  { route: 'Calenders', component: scheduler },
  { route: 'CreateEvent', component: event },
  { route: 'CalendarEvent', component: task },
  { route: 'AnimalList', component: eventAnimals },
  { route: 'CattlePedigree', component: pedigree },
  { route: 'Configuration', component: configuration },
  { route: 'ConfigurationSetup', component: list },
  { route: 'PrivacyPolicy', component: privacyPolicy, onlineTitle: 'PRIVACY_POLICY' },
  { route: 'KnowledgeBase', component: knowledge, onlineTitle: 'KNOWLEDGE_BASE' },
];

/** An entry of the app's menu, which opens a screen. */
export interface MenuEntry {
  title: TranslationKey;
  icon: IconName;
  route: RouteKey;
  params?: object;
  isNew?: boolean;
}

export const managementMenu: MenuEntry[] = [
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

export const accountMenu: MenuEntry[] = [
  { title: 'MY_PROFILE', icon: 'user', route: 'MyProfile' },
  { title: 'PRIVACY_POLICY', icon: 'privacy', route: 'PrivacyPolicy' },
];

import { type ActivityRoute, activityRoutes } from '@/constants/activityRoutes';
import type { AnimalForm } from '@/core/animals/form';
import type { Alert } from '@/core/tasks/finish';
import type { ActivityType, Animal, CattleGroup, Pasture, Task, Worker } from '@/store/rows';

/**
 * The screens by the keys under which everything opens them: our own code, notifications, and the
 * back end. Those that take something stand in `OwnParams`, too.
 */
export const routes = {
  HomeTabs: 'HomeTabs',
  OnBoarding: 'OnBoarding',
  Login: 'Login',
  Signup: 'Signup',
  ResetPassword: 'ResetPassword',
  ForgotPassword: 'ForgotPassword',
  PostConfirmation: 'PostConfirmation',
  HelpIsOnWay: 'HelpIsOnWay',
  CongratulationsScreen: 'CongratulationsScreen',
  AddRanch: 'AddRanch',
  Dashboard: 'Dashboard',
  AnimalListing: 'AnimalListing',
  AddAnimal: 'AddAnimal',
  AnimalDetails: 'AnimalDetails',
  ChooseActivity: 'ChooseActivity',
  PastureManagement: 'PastureManagement',
  AddNewPasture: 'AddNewPasture',
  DetailPasture: 'DetailPasture',
  UserManagement: 'UserManagement',
  WorkerDetail: 'WorkerDetail',
  WorkerSignup: 'WorkerSignup',
  GroupManagement: 'GroupManagement',
  Reports: 'Reports',
  ReportsInventory: 'ReportsInventory',
  GroupDetail: 'GroupDetail',
  Timeline: 'History',
  Activities: 'Activities',
  Cattle: 'Cattle',
  Notification: 'Notification',
  ContactUs: 'ContactUs',
  MyProfile: 'MyProfile',
  FinanceManagement: 'Finance Management',
  AddFinanceRecord: 'Add Expense / Income',
  RanchPreferences: 'Ranch Preferences',
  EditProfile: 'EditProfile',
  DeleteAccount: 'Delete Account',
  CattlePedigree: 'CattlePedigree',
  Calenders: 'Calenders',
  CreateEvent: 'CreateEvent',
  CalendarEvent: 'CalendarEvent',
  AnimalList: 'AnimalList',
  Configuration: 'Configuration',
  ConfigurationSetup: 'ConfigurationSetup',
  PrivacyPolicy: 'PrivacyPolicy',
  KnowledgeBase: 'KnowledgeBase',
  ...activityRoutes,
} as const;

export type RouteKey = keyof typeof routes;
export type RouteName = (typeof routes)[RouteKey];

/** For keys that come from outside: nothing when no screen has that key. */
export const routeName = (key: string | null | undefined): RouteName | undefined =>
  key && Object.hasOwn(routes, key) ? routes[key as RouteKey] : undefined;

/** What the screen of an activity is opened with. */
export interface ActivityParams {
  /** The animals it is recorded for, and their numbers at the back end in the same order. */
  selectedAnimals?: Animal[];
  animalIds?: number[];
  activity?: ActivityType;
  currentActivity?: ActivityType;
  /** Who opened the screen: decides where it returns to and what it marks as done. */
  fromChooseActivity?: boolean;
  isDashboardAlert?: boolean;
  isActivityTracker?: boolean;
  calenderEntity?: Alert;
  /** The task that this activity does, by its local id. */
  taskId?: string;
  /** The notification that asks for this activity, by the back end's number. */
  notificationId?: number;
}

interface HerdParams {
  /** Opened by the tab bar: the header has the menu instead of the way back. */
  bottomNavigation?: boolean;
  /** The activity that animals are chosen for. */
  selectedActivity?: ActivityType;
  fromChooseActivity?: boolean;
  isActivityTracker?: boolean;
  /** The task, or the notification, for which animals are chosen. */
  taskId?: string;
  notificationId?: number;
}

interface ChooseActivityParams {
  bottomNavigation?: boolean;
  animalIds?: number[];
  selectedAnimals?: Animal[];
  animalSelected?: boolean;
  isActivityTracker?: boolean;
}

/** A calf of the calving that is being recorded, for the form in which it is entered. */
export interface CalfParams {
  /** The key of the calving's screen, which keeps the calves until they are recorded with it. */
  calvingScreenKey: string;
  calves: AnimalForm[];
  /** The place of the calf that is changed; none for one more. */
  index?: number;
  /** What the form opens with. */
  initialValues: AnimalForm;
  hasBirthingEase: boolean;
}

/** What each screen is opened with; activities share theirs, and the others take nothing. */
interface OwnParams {
  Cattle: HerdParams;
  AnimalListing: HerdParams;
  Activities: ChooseActivityParams;
  ChooseActivity: ChooseActivityParams;
  Timeline: { bottomNavigation?: boolean };
  /** The animal, or what is known of it; its number is enough. */
  AnimalDetails: { animalId: Partial<Animal> };
  AddAnimal: {
    /** The animal that is edited. */
    animals?: Animal;
    /** Begins with a cow. */
    isCalvingAlert?: boolean;
    calf?: CalfParams;
  };
  /** Written by the form of a calf; `useCalves` reads them. */
  Calving: { calves?: AnimalForm[]; isComplete?: boolean };
  /** By its number at the back end, or its own on this phone as long as it has none. */
  CattlePedigree: { animalId: number | string };
  PastureManagement: { shouldActivityShow?: boolean };
  DetailPasture: { seletedPasture: Pasture };
  PastureMaintenance: { pastures?: Pasture[] };
  GroupDetail: { seletedGroup: CattleGroup };
  WorkerDetail: { seletedworker: Worker };
  CreateEvent: {
    /** The task that is edited, or what is known of a new one. */
    event?: Partial<Task>;
    fromScheduler?: boolean;
    /** Written by the list in which the animals are chosen. */
    chosen?: number[];
  };
  CalendarEvent: { event: Task };
  /** Pushes can name it alone: then it offers the whole herd, and nobody is told who was chosen. */
  AnimalList: {
    /** The key of the event's screen, which is told who was chosen. */
    event?: string;
    activity?: ActivityType;
    chosen?: number[];
  };
  ConfigurationSetup: { enumKey: string };
  ContactUs: { isDelete?: boolean };
  ReportsInventory: {
    reportName?: string;
    reportId?: number;
    reportTypeId?: number;
    reportType?: string;
    reportUrl?: string;
    reportConfigId?: number;
    jobId?: string;
    attachmentUrl?: string;
  };
}

/** Several keys may share a screen, and then what it is opened with. */
type ScreenParams = { [Key in ActivityRoute as (typeof routes)[Key]]: ActivityParams } & {
  [Key in keyof OwnParams as (typeof routes)[Key]]: OwnParams[Key];
};

export type ParamsOf<Key extends RouteKey> = (typeof routes)[Key] extends keyof ScreenParams
  ? ScreenParams[(typeof routes)[Key]]
  : Record<string, never>;

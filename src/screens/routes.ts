import { type ActivityRoute, activityRoutes } from '@/constants/activityRoutes';
import type { AnimalForm } from '@/core/animals/animalForm';
import type { Alert } from '@/core/tasks/completeAlerts';
import type { ActivityType, Animal, CattleGroup, Pasture, Task, Worker } from '@/store/rows';

/**
 * Route names of all screens. The app, notifications and the server open screens by these keys.
 * `OwnParams` declares the parameters of a screen.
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

/**
 * Returns the route name for a key from a notification or the server, or `undefined` if no screen
 * has this key.
 */
export const routeName = (key: string | null | undefined): RouteName | undefined =>
  key && Object.hasOwn(routes, key) ? routes[key as RouteKey] : undefined;

/** Parameters of all screens that record an activity. */
export interface ActivityParams {
  /** The animals for which the activity is recorded. */
  selectedAnimals?: Animal[];
  /** The server ids of `selectedAnimals`, in the same order. */
  animalIds?: number[];
  activity?: ActivityType;
  currentActivity?: ActivityType;
  /** True if the screen was opened from the list of activities, to which "Cancel" returns. */
  fromChooseActivity?: boolean;
  /** True if the screen was opened from an alert. */
  isDashboardAlert?: boolean;
  /** True if the animals were selected in the dashboard's activity tracker. */
  isActivityTracker?: boolean;
  /** The alert that this activity completes. */
  calenderEntity?: Alert;
  /** The local id of the task that this activity completes. */
  taskId?: string;
  /** The server id of the notification that asked for this activity. */
  notificationId?: number;
}

interface HerdParams {
  /**
   * True if the screen was opened by the tab bar: its header then shows the menu button, not the
   * back button.
   */
  bottomNavigation?: boolean;
  /** The activity for which the user selects animals. */
  selectedActivity?: ActivityType;
  fromChooseActivity?: boolean;
  isActivityTracker?: boolean;
  /** The local id of the task that the activity completes. */
  taskId?: string;
  /** The server id of the notification that asked for the activity. */
  notificationId?: number;
}

interface ChooseActivityParams {
  bottomNavigation?: boolean;
  animalIds?: number[];
  selectedAnimals?: Animal[];
  animalSelected?: boolean;
  isActivityTracker?: boolean;
}

/** Parameters of the form for a calf of the calving that is being recorded. */
export interface CalfParams {
  /** The React Navigation key of the calving screen, to which the form returns the calves. */
  calvingScreenKey: string;
  calves: AnimalForm[];
  /** The position of the edited calf in `calves`; `undefined` for a new calf. */
  index?: number;
  initialValues: AnimalForm;
  hasBirthingEase: boolean;
}

/**
 * Parameters of each screen by its key. Activity screens use `ActivityParams`; all other screens
 * have no parameters.
 */
interface OwnParams {
  Cattle: HerdParams;
  AnimalListing: HerdParams;
  Activities: ChooseActivityParams;
  ChooseActivity: ChooseActivityParams;
  Timeline: { bottomNavigation?: boolean };
  /** `animalId` is the animal itself, or an object with its server id. */
  AnimalDetails: { animalId: Partial<Animal> };
  AddAnimal: {
    /** The animal to edit. Without it, the form adds a new animal. */
    animals?: Animal;
    /** True if the type "Cow" is preselected. */
    isCalvingAlert?: boolean;
    calf?: CalfParams;
  };
  /** Parameters that the form for a calf sets and `useCalves` reads. */
  Calving: { calves?: AnimalForm[]; isComplete?: boolean };
  /** `animalId` is the server id, or the local id of an animal that was not sent yet. */
  CattlePedigree: { animalId: number | string };
  PastureManagement: { shouldActivityShow?: boolean };
  DetailPasture: { seletedPasture: Pasture };
  PastureMaintenance: { pastures?: Pasture[] };
  GroupDetail: { seletedGroup: CattleGroup };
  WorkerDetail: { seletedworker: Worker };
  CreateEvent: {
    /** The task to edit, or initial values for a new one. */
    event?: Partial<Task>;
    fromScheduler?: boolean;
    /** The server ids of the selected animals, set by the screen `AnimalList`. */
    chosen?: number[];
  };
  CalendarEvent: { event: Task };
  /**
   * Push notifications may open this screen without parameters: it then lists the whole herd, and
   * the selection is dropped.
   */
  AnimalList: {
    /** The React Navigation key of the task form that receives the selection. */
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

/** Parameters by route name, because several keys may open the same screen. */
type ScreenParams = { [Key in ActivityRoute as (typeof routes)[Key]]: ActivityParams } & {
  [Key in keyof OwnParams as (typeof routes)[Key]]: OwnParams[Key];
};

export type ParamsOf<Key extends RouteKey> = (typeof routes)[Key] extends keyof ScreenParams
  ? ScreenParams[(typeof routes)[Key]]
  : Record<string, never>;

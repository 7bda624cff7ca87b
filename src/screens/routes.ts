import { type ActivityRoute, activityRoutes } from '@/constants/activityRoutes';
import type { AnimalFormValues } from '@/core/animals/convertAnimalFormToRequest';
import type { ActivityAlertOfAnimal } from '@/core/tasks/completeOrIgnoreTasksOfAnimals';
import type { ActivityType, Animal, CattleGroup, Pasture, Task, Worker } from '@/store/recordTypes';

/**
 * Route names of all screens. The app, push notifications and the server open screens by the keys
 * of this object. To give a screen parameters, declare them in `OwnParams`.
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
 * Returns the route name of a screen for a key from a notification or the server, or `undefined` if
 * the app has no such screen.
 */
export const findRouteNameByKey = (key: string | null | undefined): RouteName | undefined =>
  key && Object.hasOwn(routes, key) ? routes[key as RouteKey] : undefined;

/** Parameters of all screens that record an activity. */
export interface ActivityParams {
  /** The animals for which the activity is recorded. */
  selectedAnimals?: Animal[];
  /** The server ids of the animals in `selectedAnimals`, in the same order. */
  animalIds?: number[];
  activity?: ActivityType;
  currentActivity?: ActivityType;
  /**
   * True if the user opened the screen from the list of activities. The button "Cancel" then
   * returns to that list.
   */
  fromChooseActivity?: boolean;
  /** True if the user opened the activity's screen from an alert. */
  isDashboardAlert?: boolean;
  /** True if the user selected the animals by pressing a due activity on the dashboard. */
  isActivityTracker?: boolean;
  /** The alert that is completed when the activity is recorded. */
  calenderEntity?: ActivityAlertOfAnimal;
  /** The local id of the task that is completed when the activity is recorded. */
  taskId?: string;
  /** The server id of the notification that asked for this activity. */
  notificationId?: number;
}

interface HerdParams {
  /**
   * True if the user opened the screen from the tab bar. Its header then has a menu button instead
   * of a back button.
   */
  bottomNavigation?: boolean;
  /** The activity for which the user selects animals. */
  selectedActivity?: ActivityType;
  fromChooseActivity?: boolean;
  isActivityTracker?: boolean;
  /** The local id of the task that is completed when the activity is recorded. */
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

/** Parameters of the form for a calf whose birth is being recorded. */
export interface CalfParams {
  /**
   * React Navigation's key of the screen that records the birth. The form returns the calves to
   * that screen.
   */
  calvingScreenKey: string;
  /** The position of the edited calf in its calving; `undefined` if the form adds a calf. */
  index?: number;
  initialValues: AnimalFormValues;
  /** Values that the calf gets from the breeding, such as the sire. Their fields are read-only. */
  breedingValues: AnimalFormValues;
  hasBirthingEase: boolean;
}

/**
 * Parameters of each screen, by the screen's key in `routes`. Screens that are missing here have no
 * parameters, except for activity screens, which use `ActivityParams`.
 */
interface OwnParams {
  Cattle: HerdParams;
  AnimalListing: HerdParams;
  Activities: ChooseActivityParams;
  ChooseActivity: ChooseActivityParams;
  Timeline: { bottomNavigation?: boolean };
  /**
   * `animalId` is not an id: it is the animal itself, or an object that contains only its server
   * id.
   */
  AnimalDetails: { animalId: Partial<Animal> };
  AddAnimal: {
    /** The animal that the form edits. Without it, the form adds an animal. */
    animals?: Animal;
    /** True if the form preselects the animal type "Cow". */
    isCalvingAlert?: boolean;
    calf?: CalfParams;
  };
  Calving: {
    /** The calves without the values that they get from the breeding. */
    calves?: AnimalFormValues[];
    /** The local id of the breeding that the user has chosen. */
    breedingId?: string;
    /** True if the user has saved the whole calving in the form of its last calf. */
    isComplete?: boolean;
  };
  /**
   * `animalId` is the animal's server id, or its local id if the animal was not sent to the server
   * yet.
   */
  CattlePedigree: { animalId: number | string };
  PastureManagement: Pick<ActivityParams, 'taskId' | 'notificationId'> & {
    /** True if the user selects pastures for which maintenance is recorded. */
    shouldActivityShow?: boolean;
  };
  DetailPasture: { seletedPasture: Pasture };
  PastureMaintenance: { pastures?: Pasture[] };
  GroupDetail: { seletedGroup: Pick<CattleGroup, 'sv_id' | 'name'> };
  WorkerDetail: { seletedworker: Worker };
  CreateEvent: {
    /** The task that the form edits, or initial values for a new task. */
    event?: Partial<Task>;
    fromScheduler?: boolean;
    /**
     * The server ids of the animals that the user has selected for the task on the screen
     * `AnimalList`.
     */
    chosen?: number[];
  };
  CalendarEvent: { event: Task };
  /**
   * Screen for selecting the animals of a task. If a push notification opens it without parameters,
   * it lists all animals, and the selection is not saved.
   */
  AnimalList: {
    /** React Navigation's key of the task form to which the selected animals are returned. */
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

/**
 * Parameters of each screen, by its route name. Several keys in `routes` may have the same route
 * name.
 */
type ScreenParams = { [Key in ActivityRoute as (typeof routes)[Key]]: ActivityParams } & {
  [Key in keyof OwnParams as (typeof routes)[Key]]: OwnParams[Key];
};

export type ScreenParamsOf<Key extends RouteKey> = (typeof routes)[Key] extends keyof ScreenParams
  ? ScreenParams[(typeof routes)[Key]]
  : Record<string, never>;

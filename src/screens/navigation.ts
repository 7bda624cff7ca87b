import {
  CommonActions,
  createNavigationContainerRef,
  DrawerActions,
  type ParamListBase,
  StackActions,
  useRoute,
} from '@react-navigation/native';
import type { ActivityKind, activityKinds } from '@/constants/activities';
import { type RouteKey, type RouteName, routeName, routes } from '@/constants/routes';
import type { AnimalForm } from '@/core/animals/form';
import type { Alert } from '@/core/tasks/finish';
import type { ActivityType, Animal, CattleGroup, Pasture, Task, Worker } from '@/store/rows';
import { deepEqualObjects } from '@/utils/deepEqualObjects';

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
  fromScheduleActivity?: boolean;
  isActivityTracker?: boolean;
  isCalvingAlert?: boolean;
  /** Begins with these animals chosen. */
  isPreserveAnimals?: boolean;
  filteredAnimalIds?: { animalId: number }[];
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
  calving: string;
  calves: AnimalForm[];
  /** The place of the calf that is changed; none for one more. */
  at?: number;
  /** What the form opens with. */
  start: AnimalForm;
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
  PastureMaintenance: { pastures: Pasture[] };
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
  AnimalList: {
    /** The key of the event's screen, which is told who was chosen. */
    event: string;
    activity: ActivityType;
    chosen: number[];
  };
  ConfigurationSetup: { enumKey: string };
  ContactUs: { isContact?: boolean; isDelete?: boolean };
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
type ScreenParams = {
  [Key in (typeof activityKinds)[ActivityKind]['route'] as (typeof routes)[Key]]: ActivityParams;
} & { [Key in keyof OwnParams as (typeof routes)[Key]]: OwnParams[Key] };

export type ParamsOf<Key extends RouteKey> = (typeof routes)[Key] extends keyof ScreenParams
  ? ScreenParams[(typeof routes)[Key]]
  : Record<string, never>;

/** What this screen was opened with: `const { animalId } = useParams('AnimalDetails')`. */
export const useParams = <Key extends RouteKey>(_route: Key) =>
  (useRoute().params ?? {}) as Partial<ParamsOf<Key>>;

/** The container of all navigators, for those that stand in no screen. */
export const navigation = createNavigationContainerRef<ParamListBase>();

const tabRoutes = [
  'Dashboard',
  'Cattle',
  'Activities',
  'Timeline',
  'Notification',
] as const satisfies readonly RouteKey[];

const tabs = new Set<string>(tabRoutes.map((key) => routes[key]));
const names = new Set<string>(Object.values(routes));

/**
 * Opens the screen that a notification or an activity type names, by its key or its own name. A name
 * that nobody knows opens nothing. A tab closes what stands over the tabs.
 */
export function openScreen(named: string | null | undefined, params?: object): void {
  const name = routeName(named) ?? (named && names.has(named) ? (named as RouteName) : undefined);
  if (!name || !navigation.isReady()) return;
  if (name !== routes.HomeTabs && !tabs.has(name)) {
    const shown = navigation.getCurrentRoute();
    // A form that is being filled in keeps its animals: the same screen for others comes over it.
    const forOthers = shown?.name === name && !deepEqualObjects(shown.params, params);
    navigation.dispatch(
      forOthers ? StackActions.push(name, params) : CommonActions.navigate(name, params),
    );
    return;
  }
  const screen = tabs.has(name) ? name : routes.Dashboard;
  navigation.dispatch(
    CommonActions.navigate(
      'Drawer',
      { screen: 'HomeTab', params: { screen, params } },
      { pop: true },
    ),
  );
  // What led here may have begun in the menu, and that would cover the tab.
  const menu = navigation.getRootState()?.routes.find(({ name }) => name === 'Drawer')?.state?.key;
  if (menu) navigation.dispatch({ ...DrawerActions.closeDrawer(), target: menu });
}

/** Opens the screen of a type of activity; one that has none here is filled in like a treatment. */
export const openActivityForm = (
  { activityKey, formKey }: Pick<ActivityType, 'activityKey' | 'formKey'>,
  params: ActivityParams,
): void => openScreen(routeName(activityKey) ?? (formKey ? routes.Treatment : undefined), params);

/** Opens a screen from anywhere: `openRoute('AnimalDetails', { animalId: animal })`. */
export const openRoute = <Key extends RouteKey>(key: Key, params?: ParamsOf<Key>): void =>
  openScreen(key, params);

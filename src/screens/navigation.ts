import {
  CommonActions,
  createNavigationContainerRef,
  DrawerActions,
  type NavigationContainerRef,
  type ParamListBase,
  StackActions,
  useRoute,
} from '@react-navigation/native';
import type { ActivityType } from '@/store/recordTypes';
import { deepEqualObjects } from '@/utils/objectsAndLists';
import {
  type ActivityParams,
  findRouteNameByKey,
  type RouteKey,
  type RouteName,
  routes,
  type ScreenParamsOf,
} from './routes';

/**
 * Returns the parameters with which a screen was opened: `const { animalId } =
 * useParams('AnimalDetails')`.
 */
export const useParams = <Key extends RouteKey>(_route: Key) =>
  (useRoute().params ?? {}) as ScreenParamsOf<Key>;

/**
 * Returns the parameters of a screen that records an activity. They are the same for all kinds of
 * activity.
 */
export const useActivityParams = () => (useRoute().params ?? {}) as ActivityParams;

/**
 * React Navigation's reference to the whole navigation, for opening screens from code outside of
 * components.
 */
export const navigation = createNavigationContainerRef<ParamListBase>();

/**
 * Connects `navigation` with the navigation that is shown. When the user changes the phone's text
 * size, Android shows the app anew and removes the old navigation only after that, so the removal
 * of a navigation must not disconnect its successor.
 */
export function connectNavigation(shown: NavigationContainerRef<ParamListBase> | null): void {
  if (shown) navigation.current = shown;
}

/** Opens the app's menu (the navigation drawer). */
export const openMenu = () => navigation.dispatch(DrawerActions.openDrawer());

const tabRoutes = [
  'Dashboard',
  'Cattle',
  'Activities',
  'Timeline',
  'Notification',
] as const satisfies readonly RouteKey[];

const tabNames = new Set<string>(tabRoutes.map((key) => routes[key]));
const routeNames = new Set<string>(Object.values(routes));

const getReportId = (params: ScreenParamsOf<'ReportsInventory'> | undefined) => params?.reportId;

/**
 * Opens a screen by its key in `routes` or by its route name. Ignores names that the app doesn't
 * know, because notifications may contain such names. Opening a tab closes all screens above the
 * tabs.
 */
export function openScreenByName(keyOrName: string | null | undefined, params?: object): void {
  const name =
    findRouteNameByKey(keyOrName) ??
    (keyOrName && routeNames.has(keyOrName) ? (keyOrName as RouteName) : undefined);
  if (!name || !navigation.isReady()) return;
  if (name !== routes.HomeTabs && !tabNames.has(name)) {
    const currentRoute = navigation.getCurrentRoute();
    if (currentRoute?.name !== name || deepEqualObjects(currentRoute.params, params)) {
      navigation.dispatch(CommonActions.navigate(name, params));
    } else if (
      name === routes.ReportsInventory &&
      getReportId(currentRoute.params) === getReportId(params)
    ) {
      // The user has tapped the notification that the PDF of the open report is ready.
      navigation.dispatch(StackActions.replace(name, params));
    } else {
      // The screen is already open with other parameters. Opens the screen a second time above the
      // first, so that a form in the first one keeps its values.
      navigation.dispatch(StackActions.push(name, params));
    }
    return;
  }
  const screen = tabNames.has(name) ? name : routes.Dashboard;
  navigation.dispatch(
    CommonActions.navigate(
      'Drawer',
      { screen: 'HomeTab', params: { screen, params } },
      { pop: true },
    ),
  );
  // Closes the menu if the user opened the tab from there, because the menu would cover the tab. If
  // both changed at once, the tab would replace the previous tab in the browser's history, and the
  // back button would leave the app.
  setTimeout(() => {
    const menu = navigation.getRootState()?.routes.find(({ name }) => name === 'Drawer')
      ?.state?.key;
    if (menu) navigation.dispatch({ ...DrawerActions.closeDrawer(), target: menu });
  });
}

const getIdsOfActivityAndAnimals = ({ activity, selectedAnimals = [] }: ActivityParams) =>
  [activity?.sv_id, ...selectedAnimals.map(({ id }) => id).sort()].join();

/**
 * Returns to the form in which the user already records the same task or the same calving, if there
 * is one. From a second form, the task would be recorded twice. A second calving form would contain
 * the same calves, because the app stores them until the calving is recorded. The open form then also
 * completes the task or notification from which the user has returned to it.
 */
function returnToOpenForm(name: RouteName | undefined, params: ActivityParams): boolean {
  const isForSame = (form: ActivityParams) =>
    getIdsOfActivityAndAnimals(form) === getIdsOfActivityAndAnimals(params) &&
    // The same animals can have two tasks for the same activity, for example two treatments.
    (name === routes.Calving ||
      (form.notificationId !== undefined && form.notificationId === params.notificationId));
  const open = navigation.isReady() ? (navigation.getRootState()?.routes ?? []) : [];
  const position = open.findIndex(
    (route) => route.name === name && isForSame(route.params as ActivityParams),
  );
  const form = open[position];
  if (!form) return false;
  const { selectedAnimals, animalIds, ...purpose } = params;
  navigation.dispatch({ ...CommonActions.setParams(purpose), source: form.key });
  // Closes the screens above the form. If one of them asks about unsaved changes, this action is
  // repeated after the answer. A repeated `pop` would close the form, too.
  navigation.dispatch((state) =>
    CommonActions.reset({
      ...state,
      index: position,
      routes: state.routes.slice(0, position + 1),
    }),
  );
  return true;
}

/**
 * Opens the screen for recording an activity of the given type, or returns to the open form of the
 * same task or calving. Types without a screen of their own use the treatment screen if the server
 * defines a form for them.
 */
export const openActivityForm = (
  { activityKey, formKey }: Pick<ActivityType, 'activityKey' | 'formKey'>,
  params: ActivityParams,
): void => {
  const name = findRouteNameByKey(activityKey) ?? (formKey ? routes.Treatment : undefined);
  if (!returnToOpenForm(name, params)) openScreenByName(name, params);
};

/**
 * The type of the last argument of `openRoute`, the parameters of the screen. It can be omitted if
 * the screen has no required parameters.
 */
type OptionalParams<Params> =
  Record<never, never> extends Params ? [params?: Params] : [params: Params];

/**
 * Opens a screen: `openRoute('AnimalDetails', { animalId: animal })`. Unlike a hook, it can be
 * called anywhere.
 */
export const openRoute = <Key extends RouteKey>(
  key: Key,
  ...[params]: OptionalParams<ScreenParamsOf<Key>>
): void => openScreenByName(key, params);

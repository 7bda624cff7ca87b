import {
  CommonActions,
  createNavigationContainerRef,
  DrawerActions,
  type ParamListBase,
  StackActions,
  useRoute,
} from '@react-navigation/native';
import type { ActivityType } from '@/store/rows';
import { deepEqualObjects } from '@/utils/deepEqualObjects';
import {
  type ActivityParams,
  type ParamsOf,
  type RouteKey,
  type RouteName,
  routeName,
  routes,
} from './routes';

/** What this screen was opened with: `const { animalId } = useParams('AnimalDetails')`. */
export const useParams = <Key extends RouteKey>(_route: Key) =>
  (useRoute().params ?? {}) as ParamsOf<Key>;

/** The same for any activity: all are opened alike. */
export const useActivityParams = () => (useRoute().params ?? {}) as ActivityParams;

/** The container of all navigators, for those that stand in no screen. */
export const navigation = createNavigationContainerRef<ParamListBase>();

/** For the tabs. */
export const openMenu = () => navigation.dispatch(DrawerActions.openDrawer());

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

/** May be left out only where the screen needs nothing. */
type Given<Params> = Record<never, never> extends Params ? [params?: Params] : [params: Params];

/** Opens a screen from anywhere: `openRoute('AnimalDetails', { animalId: animal })`. */
export const openRoute = <Key extends RouteKey>(
  key: Key,
  ...[params]: Given<ParamsOf<Key>>
): void => openScreen(key, params);

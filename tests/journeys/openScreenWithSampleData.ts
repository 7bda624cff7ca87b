import { routes } from '../../src/screens/routes';
import type { RunningApp } from '../helpers/waitUntilAndWaitForSync';

/**
 * Routes that the tests skip: screens before sign-in or before the first ranch, and the tab
 * navigator.
 */
const excludedRoutes = new Set<string>([
  'HomeTabs',
  'OnBoarding',
  'Login',
  'Signup',
  'ResetPassword',
  'ForgotPassword',
  'PostConfirmation',
  'HelpIsOnWay',
  'CongratulationsScreen',
  'WorkerSignup',
  'AddRanch',
]);

type Row = Record<string, unknown>;

interface RanchGlobal {
  store: {
    getState(): {
      enums: { pastures: Row[]; cattleGroups: Row[] };
      worker: { workers: Row[] };
      activity: { activityType: Row[] };
    };
  };
  herd(filters: object): Promise<Row[]>;
  sql(text: string): Promise<Row[]>;
  open(name: string, params: object): void;
}

/** Screens in the tab bar. They have no back button. */
export const tabNames = new Set(['Dashboard', 'Cattle', 'Activities', 'History', 'Notification']);

/** Route names of all screens that a signed-in user can open. */
export const screenNames = [...new Set<string>(Object.values(routes))].filter(
  (name) => !excludedRoutes.has(name),
);

/**
 * Opens a screen with typical navigation parameters, such as three animals or the first pasture.
 */
export const openScreenWithSampleData = ({ page }: { page: RunningApp }, name: string) =>
  page.evaluate(async (screen) => {
    const { ranch } = globalThis as never as { ranch: RanchGlobal };
    const { enums, worker, activity } = ranch.store.getState();
    const kind = activity.activityType.find(({ activityKey }) => activityKey === 'Castration');
    const herd = await ranch.herd({ STATUS: [1] });
    const cows = await ranch.herd({ STATUS: [1], TYPE: [2] });
    const animals = (cows.length > 2 ? cows : herd).slice(0, 3);
    const [task] = await ranch.sql(
      'SELECT * FROM calendars WHERE isDeleted = 0 AND isSystemGenerated = 0 ORDER BY dueDate DESC LIMIT 1',
    );
    const parametersByScreen: Record<string, object> = {
      AnimalDetails: { animalId: herd[0] },
      CattlePedigree: { animalId: herd[0]?.sv_id },
      DetailPasture: { seletedPasture: enums.pastures[0] },
      GroupDetail: { seletedGroup: enums.cattleGroups[0] },
      WorkerDetail: { seletedworker: worker.workers[0] },
      PastureMaintenanceActivity: { pastures: enums.pastures.slice(0, 2) },
      CalendarEvent: { event: { ...task, children: [] } },
      AnimalList: { event: '', activity: kind, chosen: [] },
      ConfigurationSetup: { enumKey: 'Breed' },
      ReportsInventory: { reportName: 'Inventory', reportId: 1 },
      AnimalListing: {},
      ChooseActivity: {},
      Cattle: { bottomNavigation: true },
      Activities: { bottomNavigation: true },
      History: { bottomNavigation: true },
    };
    ranch.open(
      screen,
      parametersByScreen[screen] ?? {
        selectedAnimals: animals,
        animalIds: animals.map(({ sv_id }) => sv_id),
      },
    );
  }, name);

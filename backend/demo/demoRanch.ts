import type { ListKind } from '../catalogue/defaultOptionLists';
import { PERMISSION_CLAIMS, WORKER_CLAIMS } from '../catalogue/permissionClaims';
import { addUser, WORKER_ROLE_ID } from '../ranch/users';
import type { Accounts } from '../store/accounts';
import type { RanchStore } from '../store/ranchStore';
import type { Store } from '../store/store';
import { createActivityRecorder } from './activityRecorder';
import { dryOffCows, recordBreedings, recordCalvings, recordPregnancyChecks } from './breedingWork';
import { createEarTagGenerator } from './breedWeightsAndEarTags';
import { recordFeeding, recordMilkEvaluation, recordMilkingOfDay } from './dairyWork';
import { createDemoDateConverters } from './demoDates';
import { DEMO_CATTLE_GROUPS, type DemoCattleGroupName, type DemoFarm } from './demoHerd';
import { addDemoPastures } from './demoPastures';
import { addDemoTasks } from './demoTasks';
import {
  addMonthlyIncomeAndExpenses,
  addPastureRents,
  addSaleIncome,
  DEMO_CUSTOMERS,
  DEMO_VENDORS,
  recordPastureMaintenance,
  rotateGrazing,
} from './financeAndPastureWork';
import {
  recordBodyConditionScores,
  recordBullExamAndSemen,
  recordDeaths,
  recordHoofTrimming,
  recordTreatments,
  recordVaccinations,
  sellAnimals,
} from './healthAndSaleWork';
import { addInitialHerd, addOwnBull, addSiresOfBoughtSemen } from './initialHerd';
import { createSeededRandom } from './seededRandom';
import {
  castrateCalves,
  weanCalves,
  weighAndPromoteYearlings,
  weighCows,
  weighYoungstock,
} from './youngstockWork';

/** First day of the demo ranch that has records, as a number relative to today. */
const FIRST_DAY = -730;
const RANDOM_SEED = 1905;

type Work = (farm: DemoFarm, day: number) => void;

/**
 * Regular work on the demo ranch: the interval in days, the first day, and the function that
 * records the work.
 */
const ROUTINE: [interval: number, firstDay: number, work: Work][] = [
  [1, 0, recordCalvings],
  [7, 0, recordBreedings],
  [7, 2, recordPregnancyChecks],
  [7, 3, dryOffCows],
  [14, 5, weanCalves],
  [14, 12, castrateCalves],
  [28, 10, weighAndPromoteYearlings],
  [24, 4, recordTreatments],
  [28, 8, recordMilkEvaluation],
  [56, 15, recordFeeding],
  [30, 1, addMonthlyIncomeAndExpenses],
  [90, 10, rotateGrazing],
  [60, 20, recordBodyConditionScores],
  [75, 30, recordPastureMaintenance],
  [122, 40, weighYoungstock],
  [120, 100, (farm, day) => addSaleIncome(farm, day, sellAnimals(farm, day))],
  [150, 70, recordDeaths],
  [240, 60, recordBullExamAndSemen],
  [365, 50, weighCows],
  [365, 80, recordVaccinations],
  [180, 130, recordHoofTrimming],
  [365, 200, addPastureRents],
];

const isWorkDay = (day: number, interval: number, firstDay: number) =>
  (day - FIRST_DAY) % interval === firstDay;

const addListValues = (ranch: RanchStore, kind: ListKind, values: Record<number, string>) => {
  for (const [id, name] of Object.entries(values)) {
    ranch.add(kind, { name, description: '', isEditable: true }, Number(id));
  }
};

/**
 * Creates a demo dairy ranch with records of the last two years, up to yesterday. The random
 * numbers have a fixed seed, so that the server creates the same ranch each time.
 */
export const createDemoRanch = (
  store: Store,
  accounts: Accounts,
  ranch: RanchStore,
  ownerId: number,
  password: string,
) => {
  const random = createSeededRandom(RANDOM_SEED);
  const dates = createDemoDateConverters(Date.now());
  const recorder = createActivityRecorder(store, ranch, dates);
  const addWorker = (fullName: string, email: string, claims = WORKER_CLAIMS) =>
    addUser(
      accounts,
      ranch,
      {
        fullName,
        email,
        languageId: 1,
        roleId: WORKER_ROLE_ID,
        isEmailVerified: true,
        isDemo: true,
        claims,
      },
      password,
    ).id;
  recorder.setDay(FIRST_DAY);
  const staff = {
    owner: ownerId,
    manager: addWorker('Maria Santos', 'maria@example.com', [
      ...WORKER_CLAIMS,
      PERMISSION_CLAIMS.reports,
    ]),
    milker: addWorker('Ben Carter', 'ben@example.com'),
  };
  addListValues(ranch, 'FinanceVendor', DEMO_VENDORS);
  addListValues(ranch, 'FinanceCustomer', DEMO_CUSTOMERS);
  addListValues(ranch, 'SemenContainer', { 2: 'Tank 2, Jersey' });
  addListValues(ranch, 'ActivityPurpose', { 6: 'Winter Quarters' });
  addListValues(ranch, 'ActivityFeedType', { 6: 'Calf Starter' });
  const groupIds = Object.fromEntries(
    DEMO_CATTLE_GROUPS.map((name) => [name, ranch.add('group', { name, description: '' }).id]),
  ) as Record<DemoCattleGroupName, number>;
  const pastureIds = addDemoPastures(ranch, dates.utc(FIRST_DAY, 12));
  const farmWithoutSires = {
    ranch,
    recorder,
    dates,
    random,
    nextEarTag: createEarTagGenerator(random),
    pastureIds,
    groupIds,
    staff,
    herd: [],
  };
  const bySemen = addSiresOfBoughtSemen(farmWithoutSires, FIRST_DAY);
  const bull = addOwnBull(farmWithoutSires, FIRST_DAY);
  addInitialHerd(farmWithoutSires, bySemen, FIRST_DAY);
  const farm: DemoFarm = { ...farmWithoutSires, sires: { bull, bySemen } };
  for (let day = FIRST_DAY + 1; day < 0; day += 1) {
    recorder.setDay(day);
    for (const [interval, firstDay, work] of ROUTINE) {
      if (isWorkDay(day, interval, firstDay)) work(farm, day);
    }
    // Milking is recorded every day in the last two weeks, and once a week in the rest of the last
    // year.
    if (day >= -14 || (day > -365 && day % 7 === 0)) recordMilkingOfDay(farm, day);
  }
  addDemoTasks(farm);
};

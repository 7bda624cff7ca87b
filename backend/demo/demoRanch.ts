import { PERMISSION_CLAIMS, WORKER_CLAIMS } from '../catalogue/claims';
import type { ListKind } from '../catalogue/defaultLists';
import { addUser, WORKER_ROLE } from '../ranch/users';
import type { Accounts } from '../store/accounts';
import type { RanchStore } from '../store/ranchStore';
import type { Store } from '../store/store';
import { createActivityRecorder } from './activityRecorder';
import { breedAnimals, checkPregnancies, dryOffCows, recordCalvings } from './breedingWork';
import { earTagGenerator } from './breedsAndEarTags';
import { createDemoCalendar } from './calendar';
import { evaluateMilk, recordFeeding, recordMilking } from './dairyWork';
import { DEMO_GROUPS, type DemoFarm, type GroupName } from './demoHerd';
import { addAutomaticTasks, addDemoTasks } from './demoTasks';
import {
  addMonthlyFinance,
  addRents,
  addSaleIncome,
  DEMO_CUSTOMERS,
  DEMO_VENDORS,
  recordPastureMaintenance,
  rotateGrazing,
} from './financeAndPastureWork';
import {
  examineBull,
  recordDeaths,
  recordTreatments,
  scoreBodyConditions,
  sellAnimals,
  trimHooves,
  vaccinateHerd,
} from './healthAndSaleWork';
import { addBull, addInitialHerd, addReferenceSires } from './initialHerd';
import { addDemoPastures } from './pastures';
import { seededRandom } from './seededRandom';
import {
  castrateCalves,
  markYearlings,
  weanCalves,
  weighCows,
  weighYoungstock,
} from './youngstockWork';

const FIRST_DAY = -730;
const SEED = 1905;

type Work = (farm: DemoFarm, day: number) => void;

/** What is done every how many days, and on which of them. */
const ROUTINE: [every: number, on: number, work: Work][] = [
  [1, 0, recordCalvings],
  [7, 0, breedAnimals],
  [7, 2, checkPregnancies],
  [7, 3, dryOffCows],
  [14, 5, weanCalves],
  [14, 12, castrateCalves],
  [28, 10, markYearlings],
  [24, 4, recordTreatments],
  [28, 8, evaluateMilk],
  [56, 15, recordFeeding],
  [30, 1, addMonthlyFinance],
  [90, 10, rotateGrazing],
  [60, 20, scoreBodyConditions],
  [75, 30, recordPastureMaintenance],
  [122, 40, weighYoungstock],
  [120, 100, (farm, day) => addSaleIncome(farm, day, sellAnimals(farm, day))],
  [150, 70, recordDeaths],
  [240, 60, examineBull],
  [365, 50, weighCows],
  [365, 80, vaccinateHerd],
  [180, 130, trimHooves],
  [365, 200, addRents],
];

const isTurnOf = (day: number, every: number, on: number) => (day - FIRST_DAY) % every === on;

const addValues = (ranch: RanchStore, kind: ListKind, values: Record<number, string>) => {
  for (const [id, name] of Object.entries(values)) {
    ranch.add(kind, { name, description: '', isEditable: true }, Number(id));
  }
};

/** A dairy ranch with two years of records, which end yesterday. The same chance falls at every start. */
export const createDemoRanch = (
  store: Store,
  accounts: Accounts,
  ranch: RanchStore,
  owner: number,
  password: string,
) => {
  const random = seededRandom(SEED);
  const dates = createDemoCalendar(Date.now());
  const recorder = createActivityRecorder(store, ranch, dates);
  const hire = (fullName: string, email: string, claims = WORKER_CLAIMS) =>
    addUser(
      accounts,
      ranch,
      {
        fullName,
        email,
        languageId: 1,
        roleId: WORKER_ROLE,
        isEmailVerified: true,
        isDemo: true,
        claims,
      },
      password,
    ).id;
  recorder.setDay(FIRST_DAY);
  const staff = {
    owner,
    manager: hire('Maria Santos', 'maria@example.com', [
      ...WORKER_CLAIMS,
      PERMISSION_CLAIMS.reports,
    ]),
    milker: hire('Ben Carter', 'ben@example.com'),
  };
  addValues(ranch, 'FinanceVendor', DEMO_VENDORS);
  addValues(ranch, 'FinanceCustomer', DEMO_CUSTOMERS);
  addValues(ranch, 'SemenContainer', { 2: 'Tank 2, Jersey' });
  addValues(ranch, 'ActivityPurpose', { 6: 'Winter Quarters' });
  addValues(ranch, 'ActivityFeedType', { 6: 'Calf Starter' });
  const groups = Object.fromEntries(
    DEMO_GROUPS.map((name) => [name, ranch.add('group', { name, description: '' }).id]),
  ) as Record<GroupName, number>;
  const fields = addDemoPastures(ranch, dates.utc(FIRST_DAY, 12));
  const start = {
    ranch,
    recorder,
    dates,
    random,
    tag: earTagGenerator(random),
    fields,
    groups,
    staff,
    herd: [],
  };
  const bySemen = addReferenceSires(start, FIRST_DAY);
  const bull = addBull(start, FIRST_DAY);
  addInitialHerd(start, bySemen, FIRST_DAY);
  const farm: DemoFarm = { ...start, sires: { bull, bySemen } };
  for (let day = FIRST_DAY + 1; day < 0; day += 1) {
    recorder.setDay(day);
    for (const [every, on, work] of ROUTINE) if (isTurnOf(day, every, on)) work(farm, day);
    if (day >= -14 || (day > -365 && day % 7 === 0)) recordMilking(farm, day);
  }
  addDemoTasks(farm);
  addAutomaticTasks(farm);
};

import { CLAIMS, WORKER_CLAIMS } from '../catalogue/claims';
import type { ListKind } from '../catalogue/lists';
import { addUser, WORKER } from '../ranch/users';
import type { Accounts } from '../store/accounts';
import type { Ranch } from '../store/ranch';
import type { Store } from '../store/store';
import { createActivityRecorder } from './activityRecorder';
import { breedAnimals, checkPregnancies, dryOff, recordCalvings } from './breedingWork';
import { createCalendar } from './calendar';
import { earTagGenerator } from './cattle';
import { evaluateMilk, recordFeeding, recordMilking } from './dairyWork';
import { type Farm, GROUPS, type GroupName } from './demoFarm';
import { addAlerts, addTasks } from './demoTasks';
import {
  examineBull,
  recordDeaths,
  recordTreatments,
  scoreBodyConditions,
  sellAnimals,
  trimHooves,
  vaccinate,
} from './healthWork';
import { addInitialHerd, addReferenceSires, buyBull } from './initialHerd';
import {
  addMonthlyFinance,
  addRents,
  addSaleIncome,
  CUSTOMERS,
  maintainPastures,
  rotateGrazing,
  VENDORS,
} from './officeWork';
import { addPastures } from './pastures';
import { seededRandom } from './seededRandom';
import { castrate, markYearlings, wean, weighCows, weighYoungstock } from './youngstockWork';

const FIRST_DAY = -730;
const SEED = 1905;

type Work = (farm: Farm, day: number) => void;

/** What is done every how many days, and on which of them. */
const ROUTINE: [every: number, on: number, work: Work][] = [
  [1, 0, recordCalvings],
  [7, 0, breedAnimals],
  [7, 2, checkPregnancies],
  [7, 3, dryOff],
  [14, 5, wean],
  [14, 12, castrate],
  [28, 10, markYearlings],
  [24, 4, recordTreatments],
  [28, 8, evaluateMilk],
  [56, 15, recordFeeding],
  [30, 1, addMonthlyFinance],
  [90, 10, rotateGrazing],
  [60, 20, scoreBodyConditions],
  [75, 30, maintainPastures],
  [122, 40, weighYoungstock],
  [120, 100, (farm, day) => addSaleIncome(farm, day, sellAnimals(farm, day))],
  [150, 70, recordDeaths],
  [240, 60, examineBull],
  [365, 50, weighCows],
  [365, 80, vaccinate],
  [180, 130, trimHooves],
  [365, 200, addRents],
];

const isTurnOf = (day: number, every: number, on: number) => (day - FIRST_DAY) % every === on;

const addValues = (ranch: Ranch, kind: ListKind, values: Record<number, string>) => {
  for (const [id, name] of Object.entries(values)) {
    ranch.add(kind, { name, description: '', isEditable: true }, Number(id));
  }
};

/** A dairy ranch with two years of records, which end yesterday. The same chance falls at every start. */
export const createDemoRanch = (
  store: Store,
  accounts: Accounts,
  ranch: Ranch,
  owner: number,
  password: string,
) => {
  const random = seededRandom(SEED);
  const dates = createCalendar(Date.now());
  const recorder = createActivityRecorder(store, ranch, dates);
  const hire = (fullName: string, email: string, claims = WORKER_CLAIMS) =>
    addUser(
      accounts,
      ranch,
      {
        fullName,
        email,
        languageId: 1,
        roleId: WORKER,
        isEmailVerified: true,
        isDemo: true,
        claims,
      },
      password,
    ).id;
  recorder.setDay(FIRST_DAY);
  const staff = {
    owner,
    manager: hire('Maria Santos', 'maria@example.com', [...WORKER_CLAIMS, CLAIMS.reports]),
    milker: hire('Ben Carter', 'ben@example.com'),
  };
  addValues(ranch, 'FinanceVendor', VENDORS);
  addValues(ranch, 'FinanceCustomer', CUSTOMERS);
  addValues(ranch, 'SemenContainer', { 2: 'Tank 2, Jersey' });
  addValues(ranch, 'ActivityPurpose', { 6: 'Winter Quarters' });
  addValues(ranch, 'ActivityFeedType', { 6: 'Calf Starter' });
  const groups = Object.fromEntries(
    GROUPS.map((name) => [name, ranch.add('group', { name, description: '' }).id]),
  ) as Record<GroupName, number>;
  const fields = addPastures(ranch, dates.utc(FIRST_DAY, 12));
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
  const bull = buyBull(start, FIRST_DAY);
  addInitialHerd(start, bySemen, FIRST_DAY);
  const farm: Farm = { ...start, sires: { bull, bySemen } };
  for (let day = FIRST_DAY + 1; day < 0; day += 1) {
    recorder.setDay(day);
    for (const [every, on, work] of ROUTINE) if (isTurnOf(day, every, on)) work(farm, day);
    if (day >= -14 || (day > -365 && day % 7 === 0)) recordMilking(farm, day);
  }
  addTasks(farm);
  addAlerts(farm);
};

import { CLAIMS, WORKER_CLAIMS } from '../catalogue/claims';
import type { ListKind } from '../catalogue/lists';
import { addUser, WORKER } from '../ranch/users';
import type { Accounts } from '../store/accounts';
import type { Ranch } from '../store/ranch';
import type { Store } from '../store/store';
import { calve, checkPregnancies, dryOff, serve } from './breedingWork';
import { calendar } from './calendar';
import { tagger } from './cattle';
import { evaluateMilk, feed, milk } from './dairyWork';
import { openDiary } from './diary';
import { type Farm, GROUPS, type GroupName } from './farm';
import { buyBull, foundHerd, listSires } from './founders';
import { examineBull, lose, scoreBodies, sell, treat, trimHooves, vaccinate } from './healthWork';
import {
  bookSale,
  CUSTOMERS,
  keepBooks,
  maintainPastures,
  rotateGrazing,
  settleRents,
  VENDORS,
} from './officeWork';
import { layOutPastures } from './pastures';
import { planTasks, remind } from './plans';
import { chance } from './random';
import { castrate, markYearlings, wean, weighCows, weighYoungstock } from './youngstockWork';

const FIRST_DAY = -730;
const SEED = 1905;

type Work = (farm: Farm, day: number) => void;

/** What is done every how many days, and on which of them. */
const ROUTINE: [every: number, on: number, work: Work][] = [
  [1, 0, calve],
  [7, 0, serve],
  [7, 2, checkPregnancies],
  [7, 3, dryOff],
  [14, 5, wean],
  [14, 12, castrate],
  [28, 10, markYearlings],
  [24, 4, treat],
  [28, 8, evaluateMilk],
  [56, 15, feed],
  [30, 1, keepBooks],
  [90, 10, rotateGrazing],
  [60, 20, scoreBodies],
  [75, 30, maintainPastures],
  [122, 40, weighYoungstock],
  [120, 100, (farm, day) => bookSale(farm, day, sell(farm, day))],
  [150, 70, lose],
  [240, 60, examineBull],
  [365, 50, weighCows],
  [365, 80, vaccinate],
  [180, 130, trimHooves],
  [365, 200, settleRents],
];

const isTurnOf = (day: number, every: number, on: number) => (day - FIRST_DAY) % every === on;

const addValues = (ranch: Ranch, kind: ListKind, values: Record<number, string>) => {
  for (const [id, name] of Object.entries(values)) {
    ranch.add(kind, { name, description: '', isEditable: true }, Number(id));
  }
};

/** A dairy ranch with two years of records, which end yesterday. The same chance falls at every start. */
export const demoRanch = (
  store: Store,
  accounts: Accounts,
  ranch: Ranch,
  owner: number,
  password: string,
) => {
  const luck = chance(SEED);
  const dates = calendar(Date.now());
  const diary = openDiary(store, ranch, dates);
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
  diary.turnTo(FIRST_DAY);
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
  const fields = layOutPastures(ranch, dates.utc(FIRST_DAY, 12));
  const start = { ranch, diary, dates, luck, tag: tagger(luck), fields, groups, staff, herd: [] };
  const bySemen = listSires(start, FIRST_DAY);
  const bull = buyBull(start, FIRST_DAY);
  foundHerd(start, bySemen, FIRST_DAY);
  const farm: Farm = { ...start, sires: { bull, bySemen } };
  for (let day = FIRST_DAY + 1; day < 0; day += 1) {
    diary.turnTo(day);
    for (const [every, on, work] of ROUTINE) if (isTurnOf(day, every, on)) work(farm, day);
    if (day >= -14 || (day > -365 && day % 7 === 0)) milk(farm, day);
  }
  planTasks(farm);
  remind(farm);
};

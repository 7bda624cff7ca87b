/*
 * Writes the demo ranch's income, expenses and pasture work for a given day. The functions that
 * earn or spend money choose a type, category, amount and partner and pass them to
 * addFinanceRecord, which builds the row. Pasture maintenance also writes an activity through the
 * recorder, while the grazing rotation only moves cows and books nothing.
 */
import { EXPENSE_TYPE, INCOME_TYPE } from '../catalogue/financeCategories';
import { type DemoFarm, findAnimalsOnRanch, getIdsOfAnimals, moveToPasture } from './demoHerd';
import type { PastureName } from './demoPastures';

/** Names of the demo ranch's vendors by id. */
export const DEMO_VENDORS = {
  2: 'Kickapoo Livestock Exchange',
  3: 'Brandt Veterinary Clinic',
  4: 'Coulee Feed & Grain',
  5: 'Vernon Fence Supply',
};
/** Names of the demo ranch's customers by id. */
export const DEMO_CUSTOMERS = { 2: 'Kickapoo Livestock Exchange', 3: 'Driftless Milk Cooperative' };

/** Ids of the categories of income and expenses that the demo ranch uses. */
export const FINANCE_CATEGORY_IDS = {
  maintenance: 2,
  rentPaid: 3,
  breeding: 5,
  medicine: 6,
  feed: 7,
  cattle: 8,
  rentReceived: 9,
  milk: 10,
};

/**
 * Amounts are positive for income and expenses alike, and financeTypeId gives the direction. One
 * id serves both kinds of partner: an expense with id 4 stores vendor 4 and customer 0, so the id
 * must come from the list that fits the type.
 */
export const addFinanceRecord = (
  { ranch, dates, staff }: DemoFarm,
  day: number,
  financeTypeId: number,
  financeDetailId: number,
  amount: number,
  vendorOrCustomerId: number,
  notes = '',
) => {
  // A month without milking cows yields a milk amount of 0, which ends here without a row.
  if (amount <= 0) return;
  const date = dates.utc(day, 15);
  ranch.add('finance', {
    amount,
    financeTypeId,
    financeDetailId,
    notes,
    recordDate: date,
    paymentDate: date,
    administratedById: staff.owner,
    financeVendorId: financeTypeId === EXPENSE_TYPE ? vendorOrCustomerId : 0,
    financeCustomerId: financeTypeId === INCOME_TYPE ? vendorOrCustomerId : 0,
  });
};

export const addSaleIncome = (farm: DemoFarm, day: number, amount: number) =>
  addFinanceRecord(farm, day, INCOME_TYPE, FINANCE_CATEGORY_IDS.cattle, amount, 2);

export const addMonthlyIncomeAndExpenses = (farm: DemoFarm, day: number) => {
  const { random } = farm;
  const cows = findAnimalsOnRanch(farm).filter(
    ({ hasCalved, isDry }) => hasCalved && !isDry,
  ).length;
  // With 30 milking cows and a draw of 27 this is 30 * 30 * 27 * 0.45 = 10935. Multiplying by 100
  // before rounding and dividing afterwards keeps two decimals.
  const milk = Math.round(cows * 30 * random.between(25, 29) * 0.45 * 100) / 100;
  addFinanceRecord(
    farm,
    day,
    INCOME_TYPE,
    FINANCE_CATEGORY_IDS.milk,
    milk,
    3,
    'Monthly milk check',
  );
  addFinanceRecord(farm, day, EXPENSE_TYPE, FINANCE_CATEGORY_IDS.feed, random.whole(3100, 5200), 4);
  addFinanceRecord(
    farm,
    day,
    EXPENSE_TYPE,
    FINANCE_CATEGORY_IDS.medicine,
    random.whole(140, 620),
    3,
  );
};

export const addPastureRents = (farm: DemoFarm, day: number) => {
  addFinanceRecord(farm, day, EXPENSE_TYPE, FINANCE_CATEGORY_IDS.rentPaid, 4200, 1, 'Sunset Field');
  addFinanceRecord(
    farm,
    day,
    INCOME_TYPE,
    FINANCE_CATEGORY_IDS.rentReceived,
    900,
    1,
    'Hay ground for the neighbors',
  );
};

export const recordPastureMaintenance = (farm: DemoFarm, day: number) => {
  const { recorder, dates, pastureIds, random, staff } = farm;
  const pastures = random.pickSome(Object.values(pastureIds), random.whole(1, 2));
  const cost = random.whole(60, 380);
  recorder.record('pasture-maintenance', day, staff.owner, {
    pastures,
    activityContactId: staff.milker,
    activityType: 'Location Maintenance',
    activityTypeId: 19,
    maintenanceStartDate: dates.utc(day - 2, 12),
    maintenanceEndDate: dates.utc(day, 12),
    maintenanceTypeId: random.whole(1, 6),
    paymentDate: dates.utc(day, 12),
    activityPerformanceDate: dates.utc(day, 15),
    priceUnitId: 5,
    cost,
    financeAgentId: 5,
  });
  // The drawn cost counts per pasture: 100 for two pastures is booked as 200, while the activity
  // above carries the 100.
  addFinanceRecord(
    farm,
    day,
    EXPENSE_TYPE,
    FINANCE_CATEGORY_IDS.maintenance,
    cost * pastures.length,
    5,
  );
};

const GRAZING_ORDER: PastureName[] = ['Home Paddock', 'Creek Meadow', 'North Forty', 'Oak Ridge'];

/** Moves the milking herd to the next pasture every 90 days. */
export const rotateGrazing = (farm: DemoFarm, day: number) => {
  // Day 200 gives floor(200 / 90) = 2, North Forty, and day 360 wraps around to Home Paddock. Days
  // before 0 need Math.abs, because a negative remainder would index outside the list: day -30
  // gives -1, then 1, Creek Meadow.
  const next = GRAZING_ORDER[Math.abs(Math.floor(day / 90)) % GRAZING_ORDER.length] as PastureName;
  const cows = findAnimalsOnRanch(farm).filter(({ hasCalved, isDry }) => hasCalved && !isDry);
  // The stored animal record decides where a cow stands, so a second call in the same period moves
  // only cows that aren't there yet.
  const cowsToMove = cows.filter(
    ({ id }) => farm.ranch.getOrThrow('animal', id).pastureId !== farm.pastureIds[next],
  );
  if (cowsToMove.length > 0) moveToPasture(farm, day, next, getIdsOfAnimals(cowsToMove), 1);
};

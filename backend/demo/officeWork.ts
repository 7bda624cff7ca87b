/*
 * Does the ranch's bookkeeping and looks after its fields. Sales, monthly amounts, rents and
 * maintenance all end in addFinanceRecord, which turns a type, a category and a partner into one
 * finance row. Maintenance also leaves an activity with the recorder, and the grazing rotation
 * moves cows without touching the finances.
 */
import { EXPENSE, INCOME } from '../catalogue/finance';
import { animalIds, animalsOnRanch, type Farm, moveToPasture } from './demoFarm';
import type { FieldName } from './pastures';

/** Who the ranch deals with: ids of the lists of vendors and customers. */
export const VENDORS = {
  2: 'Kickapoo Livestock Exchange',
  3: 'Brandt Veterinary Clinic',
  4: 'Coulee Feed & Grain',
  5: 'Vernon Fence Supply',
};
export const CUSTOMERS = { 2: 'Kickapoo Livestock Exchange', 3: 'Driftless Milk Cooperative' };

/** Ids of the categories of income and expense. */
export const FINANCE_CATEGORIES = {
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
 * The partner is read as a vendor for an expense and as a customer for an income, and the other
 * field gets 0. Id 3 therefore means the clinic in one case and the milk cooperative in the other.
 */
export const addFinanceRecord = (
  { ranch, dates, staff }: Farm,
  day: number,
  financeTypeId: number,
  financeDetailId: number,
  amount: number,
  partner: number,
  notes = '',
) => {
  // Nothing is written for zero or negative amounts, so callers can pass a computed total without
  // checking it.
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
    financeVendorId: financeTypeId === EXPENSE ? partner : 0,
    financeCustomerId: financeTypeId === INCOME ? partner : 0,
  });
};

export const addSaleIncome = (farm: Farm, day: number, amount: number) =>
  addFinanceRecord(farm, day, INCOME, FINANCE_CATEGORIES.cattle, amount, 2);

/**
 * Only cows that have calved and aren't dry earn milk money; feed and medicine are drawn without
 * regard to the size of the herd.
 */
export const addMonthlyFinance = (farm: Farm, day: number) => {
  const { random } = farm;
  const cows = animalsOnRanch(farm).filter(({ hasCalved, isDry }) => hasCalved && !isDry).length;
  // For 20 cows and a draw of 26 the check is 20 * 30 * 26 * 0.45 = 7020, kept to two decimals.
  const milk = Math.round(cows * 30 * random.between(25, 29) * 0.45 * 100) / 100;
  addFinanceRecord(farm, day, INCOME, FINANCE_CATEGORIES.milk, milk, 3, 'Monthly milk check');
  addFinanceRecord(farm, day, EXPENSE, FINANCE_CATEGORIES.feed, random.whole(3100, 5200), 4);
  addFinanceRecord(farm, day, EXPENSE, FINANCE_CATEGORIES.medicine, random.whole(140, 620), 3);
};

export const addRents = (farm: Farm, day: number) => {
  addFinanceRecord(farm, day, EXPENSE, FINANCE_CATEGORIES.rentPaid, 4200, 1, 'Sunset Field');
  addFinanceRecord(
    farm,
    day,
    INCOME,
    FINANCE_CATEGORIES.rentReceived,
    900,
    1,
    'Hay ground for the neighbors',
  );
};

/**
 * The work starts two days before the given day and ends on it. One cost is drawn for all chosen
 * fields.
 */
export const maintainPastures = (farm: Farm, day: number) => {
  const { recorder, dates, fields, random, staff } = farm;
  const pastures = random.some(Object.values(fields), random.whole(1, 2));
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
  // The cost applies to each field, so 150 for two fields is booked as 300.
  addFinanceRecord(farm, day, EXPENSE, FINANCE_CATEGORIES.maintenance, cost * pastures.length, 5);
};

const ROUND: FieldName[] = ['Home Paddock', 'Creek Meadow', 'North Forty', 'Oak Ridge'];

/** The milking herd goes around the fields, so that the grass can grow again. */
export const rotateGrazing = (farm: Farm, day: number) => {
  // The herd changes fields every 90 days: day 95 gives 1, Creek Meadow, and day 300 gives 3, Oak
  // Ridge. The remainder keeps the index inside ROUND, and Math.abs does so for days before 0.
  const next = ROUND[Math.abs(Math.floor(day / 90)) % ROUND.length] as FieldName;
  const cows = animalsOnRanch(farm).filter(({ hasCalved, isDry }) => hasCalved && !isDry);
  // Cows that already stand in the right field are left out, so no movement is recorded for them.
  const moving = cows.filter(
    ({ id }) => farm.ranch.existing('animal', id).pastureId !== farm.fields[next],
  );
  if (moving.length > 0) moveToPasture(farm, day, next, animalIds(moving), 1);
};

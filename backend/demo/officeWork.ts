import { EXPENSE, INCOME } from '../catalogue/finance';
import { drive, type Farm, idsOf, present } from './farm';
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
export const DETAIL = {
  maintenance: 2,
  rentPaid: 3,
  breeding: 5,
  medicine: 6,
  feed: 7,
  cattle: 8,
  rentReceived: 9,
  milk: 10,
};

export const book = (
  { ranch, dates, staff }: Farm,
  day: number,
  financeTypeId: number,
  financeDetailId: number,
  amount: number,
  partner: number,
  notes = '',
) => {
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

export const bookSale = (farm: Farm, day: number, amount: number) =>
  book(farm, day, INCOME, DETAIL.cattle, amount, 2);

export const keepBooks = (farm: Farm, day: number) => {
  const { luck } = farm;
  const cows = present(farm).filter(({ hasCalved, isDry }) => hasCalved && !isDry).length;
  const milk = Math.round(cows * 30 * luck.between(25, 29) * 0.45 * 100) / 100;
  book(farm, day, INCOME, DETAIL.milk, milk, 3, 'Monthly milk check');
  book(farm, day, EXPENSE, DETAIL.feed, luck.whole(3100, 5200), 4);
  book(farm, day, EXPENSE, DETAIL.medicine, luck.whole(140, 620), 3);
};

export const settleRents = (farm: Farm, day: number) => {
  book(farm, day, EXPENSE, DETAIL.rentPaid, 4200, 1, 'Sunset Field');
  book(farm, day, INCOME, DETAIL.rentReceived, 900, 1, 'Hay ground for the neighbors');
};

export const maintainPastures = (farm: Farm, day: number) => {
  const { diary, dates, fields, luck, staff } = farm;
  const pastures = luck.some(Object.values(fields), luck.whole(1, 2));
  const cost = luck.whole(60, 380);
  diary.note('pasture-maintenance', day, staff.owner, {
    pastures,
    activityContactId: staff.milker,
    activityType: 'Location Maintenance',
    activityTypeId: 19,
    maintenanceStartDate: dates.utc(day - 2, 12),
    maintenanceEndDate: dates.utc(day, 12),
    maintenanceTypeId: luck.whole(1, 6),
    paymentDate: dates.utc(day, 12),
    activityPerformanceDate: dates.utc(day, 15),
    priceUnitId: 5,
    cost,
    financeAgentId: 5,
  });
  book(farm, day, EXPENSE, DETAIL.maintenance, cost * pastures.length, 5);
};

const ROUND: FieldName[] = ['Home Paddock', 'Creek Meadow', 'North Forty', 'Oak Ridge'];

/** The milking herd goes around the fields, so that the grass can grow again. */
export const rotateGrazing = (farm: Farm, day: number) => {
  const next = ROUND[Math.abs(Math.floor(day / 90)) % ROUND.length] as FieldName;
  const cows = present(farm).filter(({ hasCalved, isDry }) => hasCalved && !isDry);
  const moving = cows.filter(
    ({ id }) => farm.ranch.existing('animal', id).pastureId !== farm.fields[next],
  );
  if (moving.length > 0) drive(farm, day, next, idsOf(moving), 1);
};

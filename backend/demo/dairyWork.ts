import { EXPENSE_TYPE } from '../catalogue/financeCategories';
import { type DemoAnimal, type DemoFarm, findAnimalsOnRanch, getIdsOfAnimals } from './demoHerd';
import { addFinanceRecord, FINANCE_CATEGORY_IDS } from './financeAndPastureWork';

/**
 * Returns the liters of milk that a cow gives on a day. The amount rises for six weeks after
 * calving, then falls.
 */
const milkYield = (
  { random }: DemoFarm,
  day: number,
  { breed, weightFactor, calvedOn = day }: DemoAnimal,
) => {
  const daysInMilk = day - calvedOn;
  const peak = breed === 'jersey' ? 25 : 36;
  const shareOfPeak =
    daysInMilk < 42
      ? 0.7 + (0.3 * daysInMilk) / 42
      : Math.max(0.35, 1 - (daysInMilk - 42) * 0.0021);
  return Math.round(peak * weightFactor * shareOfPeak * random.between(0.94, 1.06) * 10) / 10;
};

const milkingCows = (farm: DemoFarm) =>
  findAnimalsOnRanch(farm).filter(({ hasCalved, isDry }) => hasCalved && !isDry);

const recordMilkingSession = (
  { recorder, staff }: DemoFarm,
  day: number,
  cows: number[],
  liters: number,
) =>
  recorder.recordForm(
    'MilkingSessionActivityForm',
    day,
    staff.milker,
    cows,
    { MilkYield: liters, MilkConsumed: 0, MilkRemaining: String(liters), EquipementUsedId: 1 },
    17,
  );

/**
 * Records three milking sessions. The cows that give the most milk are in the first session. Each
 * session contains the average amount of milk per cow.
 */
export const recordMilkingOfDay = (farm: DemoFarm, day: number) => {
  const yields = milkingCows(farm)
    .map((cow) => ({ id: cow.id, liters: milkYield(farm, day, cow) }))
    .sort((a, b) => b.liters - a.liters);
  const size = Math.ceil(yields.length / 3);
  for (let first = 0; first < yields.length; first += size) {
    const session = yields.slice(first, first + size);
    const average = session.reduce((sum, { liters }) => sum + liters, 0) / session.length;
    recordMilkingSession(
      farm,
      day,
      session.map(({ id }) => id),
      Math.round(average * 10) / 10,
    );
  }
};

export const recordMilkEvaluation = (farm: DemoFarm, day: number) => {
  const { recorder, random, staff } = farm;
  for (const cow of random.pickSome(milkingCows(farm), 4)) {
    recorder.recordForm('MilkEvaluationActivityForm', day, staff.milker, [cow.id], {
      MilkFatPercentage: random.whole(36, 49) / 10,
      MilkProteinPercentage: random.whole(30, 37) / 10,
      SomaticCellCount: random.whole(60, 320) * 1000,
      MastitisDetectionId: 2,
    });
  }
};

export const recordFeeding = (farm: DemoFarm, day: number) => {
  const { recorder, dates, random, staff } = farm;
  const calves = findAnimalsOnRanch(farm).filter(
    ({ isWeaned, born }) => isWeaned && day - born < 400,
  );
  if (calves.length === 0) return;
  const fedAnimals = getIdsOfAnimals(random.pickSome(calves, 8));
  const cost = random.whole(7, 11);
  // The app sends the quantity and the cost of the feed per animal, so both totals are divided by
  // the number of animals.
  recorder.recordForm('FeedingActivityForm', day, staff.milker, fedAnimals, {
    ActivityFeedTypeId: 4,
    ActivityFeedingMethodId: 2,
    QuantityFeed: Number((random.whole(32, 56) / fedAnimals.length).toFixed(3)),
    Cost: cost / fedAnimals.length,
    PaymentDate: dates.utc(day, 12),
    FinanceAgentId: 4,
  });
  addFinanceRecord(farm, day, EXPENSE_TYPE, FINANCE_CATEGORY_IDS.feed, cost, 4);
};

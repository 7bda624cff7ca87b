import { EXPENSE_TYPE } from '../catalogue/finance';
import { animalIds, animalsOnRanch, type DemoAnimal, type DemoFarm } from './demoHerd';
import { addFinanceRecord, FINANCE_CATEGORY_IDS } from './financeAndPastureWork';

/** Liters a day: rising for six weeks after calving, then falling by and by. */
const milkOf = (
  { random }: DemoFarm,
  day: number,
  { breed, build, calvedOn = day }: DemoAnimal,
) => {
  const days = day - calvedOn;
  const peak = breed === 'jersey' ? 25 : 36;
  const curve = days < 42 ? 0.7 + (0.3 * days) / 42 : Math.max(0.35, 1 - (days - 42) * 0.0021);
  return Math.round(peak * build * curve * random.between(0.94, 1.06) * 10) / 10;
};

const inMilk = (farm: DemoFarm) =>
  animalsOnRanch(farm).filter(({ hasCalved, isDry }) => hasCalved && !isDry);

const record = ({ recorder, staff }: DemoFarm, day: number, cows: number[], liters: number) =>
  recorder.recordForm(
    'MilkingSessionActivityForm',
    day,
    staff.milker,
    cows,
    { MilkYield: liters, MilkConsumed: 0, MilkRemaining: String(liters), EquipementUsedId: 1 },
    17,
  );

/** The cows are milked in three turns, the best first; of a turn it is noted what each cow gave on average. */
export const recordMilking = (farm: DemoFarm, day: number) => {
  const yields = inMilk(farm)
    .map((cow) => ({ id: cow.id, liters: milkOf(farm, day, cow) }))
    .sort((one, other) => other.liters - one.liters);
  const size = Math.ceil(yields.length / 3);
  for (let first = 0; first < yields.length; first += size) {
    const turn = yields.slice(first, first + size);
    const average = turn.reduce((sum, { liters }) => sum + liters, 0) / turn.length;
    record(
      farm,
      day,
      turn.map(({ id }) => id),
      Math.round(average * 10) / 10,
    );
  }
};

export const evaluateMilk = (farm: DemoFarm, day: number) => {
  const { recorder, random, staff } = farm;
  for (const cow of random.pickSome(inMilk(farm), 4)) {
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
  const calves = animalsOnRanch(farm).filter(({ isWeaned, born }) => isWeaned && day - born < 400);
  if (calves.length === 0) return;
  const fed = animalIds(random.pickSome(calves, 8));
  const cost = random.whole(7, 11);
  // The application shares out what was typed for all of them.
  recorder.recordForm('FeedingActivityForm', day, staff.milker, fed, {
    ActivityFeedTypeId: 4,
    ActivityFeedingMethodId: 2,
    QuantityFeed: Number((random.whole(32, 56) / fed.length).toFixed(3)),
    Cost: cost / fed.length,
    PaymentDate: dates.utc(day, 12),
    FinanceAgentId: 4,
  });
  addFinanceRecord(farm, day, EXPENSE_TYPE, FINANCE_CATEGORY_IDS.feed, cost, 4);
};

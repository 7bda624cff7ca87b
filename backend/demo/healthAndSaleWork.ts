/*
 * Records health care, deaths and sales of the demo herd. Each function picks its animals from the
 * farm, most often those that have calved, and writes activities for them through the recorder.
 * Treatments and hoof trimming also book their cost as an expense, whereas a sale only returns its
 * income and leaves the booking to the caller. Deaths and sales set isGone on the shared animal
 * objects, so they change the state that later work on the same farm sees.
 */
import { EXPENSE_TYPE } from '../catalogue/financeCategories';
import {
  calculateWeightOnDay,
  type DemoFarm,
  findAnimalsOnRanch,
  getIdsOfAnimals,
} from './demoHerd';
import { addFinanceRecord, FINANCE_CATEGORY_IDS } from './financeAndPastureWork';

/**
 * Treatments on the demo ranch: the ids of diagnosis and medication, and the number of days after
 * the treatment in which the cow's milk can't be sold.
 */
const ILLNESSES = [
  { diagnosis: 1, medication: 3, dosage: '2 ml', withdrawalDays: 3 },
  { diagnosis: 3, medication: 6, dosage: '300 ml', withdrawalDays: 0 },
  { diagnosis: 4, medication: 2, dosage: '30 ml', withdrawalDays: 7 },
  { diagnosis: 2, medication: 5, dosage: '500 ml', withdrawalDays: 0 },
];

/**
 * Tells one cow's illness in order: the milker's observation on the day before, the manager's
 * treatment on the day itself, then the withdrawal period if the medication has one.
 */
export const recordTreatments = (farm: DemoFarm, day: number) => {
  const { recorder, dates, random, staff } = farm;
  const cow = random.pickOne(findAnimalsOnRanch(farm).filter(({ hasCalved }) => hasCalved));
  const { diagnosis, medication, dosage, withdrawalDays } = random.pickOne(ILLNESSES);
  const cost = random.whole(18, 60);
  recorder.recordForm('ObservationActivityForm', day - 1, staff.milker, [cow.id], {
    ObservationTypeId: 2,
    SeverityStatusId: random.whole(1, 2),
    Notes: 'Left her feed and stood apart from the others.',
  });
  recorder.recordForm('TreatmentActivityForm', day, staff.manager, [cow.id], {
    ActivityDiagnosisId: diagnosis,
    ActivityMedicationId: medication,
    Dosage: dosage,
    ActivityTreatmentRouteId: 1,
    Cost: cost,
    PaymentDate: dates.utc(day, 12),
    FinanceAgentId: 3,
    Notes: 'Check again in three days.',
  });
  // The same cost stands in the treatment form and in the finance row, so both must use the one
  // draw.
  addFinanceRecord(farm, day, EXPENSE_TYPE, FINANCE_CATEGORY_IDS.medicine, cost, 3);
  // Medications with 0 days, such as the one for diagnosis 3, get no withdrawal form.
  if (withdrawalDays > 0) {
    recorder.recordForm('WithdrawalActivityForm', day, staff.manager, [cow.id], {
      WithdrawalPeriod: withdrawalDays,
    });
  }
};

/**
 * One form covers the whole herd, young animals included, and sets the next date 365 days later.
 */
export const recordVaccinations = (farm: DemoFarm, day: number) => {
  const { recorder, dates, staff } = farm;
  recorder.recordForm(
    'VaccinationActivityForm',
    day,
    staff.manager,
    getIdsOfAnimals(findAnimalsOnRanch(farm)),
    {
      VaccineId: 2,
      VetName: 'Dr. Helen Brandt',
      ActivityVaccinationRouteId: 2,
      NextVaccinationDate: dates.utc(day + 365, 12),
    },
  );
};

export const recordBodyConditionScores = (farm: DemoFarm, day: number) => {
  const { recorder, random, staff } = farm;
  for (const cow of random.pickSome(
    findAnimalsOnRanch(farm).filter(({ hasCalved }) => hasCalved),
    8,
  )) {
    // Each cow gets a form of her own because the score is drawn anew for her.
    recorder.recordForm('BodyConditionScoreActivityForm', day, staff.manager, [cow.id], {
      ScaleTypeId: 1,
      BodyConditionScoreId: random.whole(2, 4),
    });
  }
};

/**
 * Trims the first 12 cows in herd order, or fewer if fewer have calved. The form holds the share
 * per cow and the finance row the full 175: with 7 cows, each share is 25.
 */
export const recordHoofTrimming = (farm: DemoFarm, day: number) => {
  const { recorder, dates, staff } = farm;
  const cows = findAnimalsOnRanch(farm).filter(({ hasCalved }) => hasCalved);
  const trimmed = getIdsOfAnimals(cows.slice(0, 12));
  recorder.recordForm('HoofTrimmingActivityForm', day, staff.manager, trimmed, {
    HoofFindingId: 2,
    HoofTrimmer: 'Sam Doyle',
    Cost: 175 / trimmed.length,
    PaymentDate: dates.utc(day, 12),
    FinanceAgentId: 3,
  });
  addFinanceRecord(farm, day, EXPENSE_TYPE, FINANCE_CATEGORY_IDS.medicine, 175, 3);
};

export const recordBullExamAndSemen = (
  { recorder, random, staff, sires }: DemoFarm,
  day: number,
) => {
  recorder.recordForm('BreedingSoundnessExam', day, staff.manager, [sires.bull.id], {
    ResultId: 1,
    FindingId: 1,
  });
  // Dividing whole draws by 10 gives volumes with one decimal, from 4.5 up to 8.
  recorder.recordForm('SemenCollectionActivityForm', day, staff.manager, [sires.bull.id], {
    SemenContainerId: 1,
    SemenVolume: random.whole(45, 80) / 10,
    MotilityPercentage: random.whole(68, 82),
    MorphologyPercentage: random.whole(74, 90),
    SpermConcentration: random.whole(900, 1500),
  });
};

/** Records the death of a young calf or, less often, of the oldest animal. */
export const recordDeaths = (farm: DemoFarm, day: number) => {
  const { recorder, dates, random, staff } = farm;
  const [youngCalf] = findAnimalsOnRanch(farm).filter(({ born }) => day - born < 60);
  // Sorting works in place, so the list is copied first. The smallest birth day belongs to the
  // oldest animal.
  const [oldest] = [...findAnimalsOnRanch(farm)].sort((a, b) => a.born - b.born);
  // Without a calf under 60 days the oldest animal is taken, and no chance is drawn. With one, the
  // calf is taken at a chance of 0.7.
  const deadAnimal = youngCalf && random.happens(0.7) ? youngCalf : oldest;
  if (!deadAnimal) return;
  deadAnimal.isGone = true;
  recorder.record('dead-animal-record', day, staff.owner, {
    animals: [deadAnimal.id],
    deathDate: dates.utc(day, 7),
    causeOfDeathId: deadAnimal === youngCalf ? '4' : '6',
    deathDetail: '',
  });
};

/**
 * Sells steers that are at least 270 days old, and cows that are still not pregnant long after
 * calving. Returns the income.
 */
export const sellAnimals = (farm: DemoFarm, day: number) => {
  const { recorder, dates, staff } = farm;
  const steers = findAnimalsOnRanch(farm).filter(
    ({ isFemale, isCastrated, born }) => !isFemale && isCastrated && day - born > 270,
  );
  // A cow without a calving day falls back to the current day, which makes the difference 0 and
  // keeps her. One that calved 231 days ago and has no due day is sold.
  const notPregnant = findAnimalsOnRanch(farm).filter(
    ({ hasCalved, dueOn, calvedOn = day }) =>
      hasCalved && dueOn === undefined && day - calvedOn > 230,
  );
  // The ranch's own bull is left out by id, since the steer filter looks only at sex, castration
  // and age and could match him.
  const soldAnimals = [...steers.filter(({ id }) => id !== farm.sires.bull.id), ...notPregnant];
  if (soldAnimals.length === 0) return 0;
  // Prices follow the weight on the sale day: 1000 brings 1050 for a female and 1900 for a steer.
  const sales = soldAnimals.map((animal) => ({
    animalId: animal.id,
    saleDate: dates.utc(day, 12),
    cost: Math.round(calculateWeightOnDay(day, animal) * (animal.isFemale ? 1.05 : 1.9)),
    paymentDate: dates.utc(day, 12),
    financeAgentId: 2,
  }));
  recorder.record('sale', day, staff.owner, {
    animals: sales,
    activityPerformanceDate: dates.utc(day, 12),
    priceUnitId: 5,
  });
  // Animals are marked only after their sale is recorded.
  for (const animal of soldAnimals) animal.isGone = true;
  return sales.reduce((sum, { cost }) => sum + cost, 0);
};

/*
 * Keeps the herd's health diary and removes animals by death or sale. The functions select from
 * the animals present, draw details from luck and write to the diary, with fill for forms and note
 * for other records. Where care costs money, the same function books the expense. Losing and
 * selling flag animals with isGone, and selling hands its total back instead of booking it.
 */
import { EXPENSE } from '../catalogue/finance';
import { type Farm, idsOf, present, weightOn } from './farm';
import { book, DETAIL } from './officeWork';

/** Ids of the lists of diagnoses and medications, with the days that milk is held back. */
const ILLNESSES = [
  { diagnosis: 1, medication: 3, dosage: '2 ml', held: 3 },
  { diagnosis: 3, medication: 6, dosage: '300 ml', held: 0 },
  { diagnosis: 4, medication: 2, dosage: '30 ml', held: 7 },
  { diagnosis: 2, medication: 5, dosage: '500 ml', held: 0 },
];

/**
 * Picks one cow that has calved and one illness, then writes up to three forms about her. The
 * observation is dated a day earlier than the treatment, so the diary shows the signs before the
 * cure.
 */
export const treat = (farm: Farm, day: number) => {
  const { diary, dates, luck, staff } = farm;
  const cow = luck.one(present(farm).filter(({ hasCalved }) => hasCalved));
  const { diagnosis, medication, dosage, held } = luck.one(ILLNESSES);
  const cost = luck.whole(18, 60);
  diary.fill('ObservationActivityForm', day - 1, staff.milker, [cow.id], {
    ObservationTypeId: 2,
    SeverityStatusId: luck.whole(1, 2),
    Notes: 'Left her feed and stood apart from the others.',
  });
  diary.fill('TreatmentActivityForm', day, staff.manager, [cow.id], {
    ActivityDiagnosisId: diagnosis,
    ActivityMedicationId: medication,
    Dosage: dosage,
    ActivityTreatmentRouteId: 1,
    Cost: cost,
    PaymentDate: dates.utc(day, 12),
    FinanceAgentId: 3,
    Notes: 'Check again in three days.',
  });
  // Books the cost that the treatment form already names, so the two amounts agree.
  book(farm, day, EXPENSE, DETAIL.medicine, cost, 3);
  // Diagnosis 4 holds milk back for 7 days and gets a form; diagnoses 2 and 3 have 0 days and get
  // none.
  if (held > 0) {
    diary.fill('WithdrawalActivityForm', day, staff.manager, [cow.id], { WithdrawalPeriod: held });
  }
};

/**
 * Puts all animals present on a single form and plans the next vaccination 365 days ahead.
 */
export const vaccinate = (farm: Farm, day: number) => {
  const { diary, dates, staff } = farm;
  diary.fill('VaccinationActivityForm', day, staff.manager, idsOf(present(farm)), {
    VaccineId: 2,
    VetName: 'Dr. Helen Brandt',
    ActivityVaccinationRouteId: 2,
    NextVaccinationDate: dates.utc(day + 365, 12),
  });
};

/**
 * Asks for 8 cows that have calved and fills in one form per cow, so that each has her own score.
 */
export const scoreBodies = (farm: Farm, day: number) => {
  const { diary, luck, staff } = farm;
  for (const cow of luck.some(
    present(farm).filter(({ hasCalved }) => hasCalved),
    8,
  )) {
    diary.fill('BodyConditionScoreActivityForm', day, staff.manager, [cow.id], {
      ScaleTypeId: 1,
      BodyConditionScoreId: luck.whole(2, 4),
    });
  }
};

/**
 * The visit costs 175 whatever the number of cows. The form splits it, for example 17.5 each for
 * 10 cows, and the booking below takes it whole.
 */
export const trimHooves = (farm: Farm, day: number) => {
  const { diary, dates, staff } = farm;
  const cows = present(farm).filter(({ hasCalved }) => hasCalved);
  // At most 12 cows are trimmed in one visit, in the order of the list.
  const trimmed = idsOf(cows.slice(0, 12));
  diary.fill('HoofTrimmingActivityForm', day, staff.manager, trimmed, {
    HoofFindingId: 2,
    HoofTrimmer: 'Sam Doyle',
    Cost: 175 / trimmed.length,
    PaymentDate: dates.utc(day, 12),
    FinanceAgentId: 3,
  });
  book(farm, day, EXPENSE, DETAIL.medicine, 175, 3);
};

/**
 * Both forms concern only the ranch's own bull, and neither books a cost. The volume is drawn in
 * tenths: 63 becomes 6.3.
 */
export const examineBull = ({ diary, luck, staff, sires }: Farm, day: number) => {
  diary.fill('BreedingSoundnessExam', day, staff.manager, [sires.bull.id], {
    ResultId: 1,
    FindingId: 1,
  });
  diary.fill('SemenCollectionActivityForm', day, staff.manager, [sires.bull.id], {
    SemenContainerId: 1,
    SemenVolume: luck.whole(45, 80) / 10,
    MotilityPercentage: luck.whole(68, 82),
    MorphologyPercentage: luck.whole(74, 90),
    SpermConcentration: luck.whole(900, 1500),
  });
};

/** A calf now and then, and once an old cow. */
export const lose = (farm: Farm, day: number) => {
  const { diary, dates, luck, staff } = farm;
  const [young] = present(farm).filter(({ born }) => day - born < 60);
  // The copy protects the list from sort, which reorders in place.
  const [oldest] = [...present(farm)].sort((one, other) => one.born - other.born);
  // The chance is drawn only when there is an animal younger than 60 days. If the draw fails, or
  // there is no such animal, the oldest one is lost.
  const lost = young && luck.happens(0.7) ? young : oldest;
  // With no animals present there is nobody to lose, and nothing is written.
  if (!lost) return;
  lost.isGone = true;
  // The cause depends on which pick was lost: '4' for the young animal, '6' for the oldest.
  diary.note('dead-animal-record', day, staff.owner, {
    animals: [lost.id],
    deathDate: dates.utc(day, 7),
    causeOfDeathId: lost === young ? '4' : '6',
    deathDetail: '',
  });
};

/** Steers go when they are heavy enough, and cows that did not get in calf go with them. */
export const sell = (farm: Farm, day: number) => {
  const { diary, dates, staff } = farm;
  // The age limit is strict: a steer of 270 days stays and one of 271 goes.
  const steers = present(farm).filter(
    ({ isFemale, isCastrated, born }) => !isFemale && isCastrated && day - born > 270,
  );
  // The default for calvedOn turns a missing calving day into 0 days since calving, so such a cow
  // isn't chosen. A known due day also keeps a cow.
  const empty = present(farm).filter(
    ({ hasCalved, dueOn, calvedOn = day }) =>
      hasCalved && dueOn === undefined && day - calvedOn > 230,
  );
  const sold = [...steers.filter(({ id }) => id !== farm.sires.bull.id), ...empty];
  // Returning 0 here avoids a sale record without animals.
  if (sold.length === 0) return 0;
  // A female that weighs 1200 is priced at 1260, a steer of 600 at 1140. Each price is rounded
  // before the total is added up, so the total equals the sum of the recorded prices.
  const sales = sold.map((animal) => ({
    animalId: animal.id,
    saleDate: dates.utc(day, 12),
    cost: Math.round(weightOn(day, animal) * (animal.isFemale ? 1.05 : 1.9)),
    paymentDate: dates.utc(day, 12),
    financeAgentId: 2,
  }));
  diary.note('sale', day, staff.owner, {
    animals: sales,
    activityPerformanceDate: dates.utc(day, 12),
    priceUnitId: 5,
  });
  for (const animal of sold) animal.isGone = true;
  return sales.reduce((sum, { cost }) => sum + cost, 0);
};

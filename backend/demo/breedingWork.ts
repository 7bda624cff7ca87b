import { EXPENSE_TYPE } from '../catalogue/financeCategories';
import { ANIMAL_GENDER, ANIMAL_TYPE, BREEDING_STATUS } from '../ranch/animalPropertyIds';
import { getBreedOfCalf } from './breedWeightsAndEarTags';
import {
  addToHerd,
  chooseSire,
  type DemoAnimal,
  type DemoFarm,
  findAnimalsOnRanch,
  getIdsOfAnimals,
  isPregnant,
  moveToCattleGroup,
  moveToPasture,
} from './demoHerd';
import { addFinanceRecord, FINANCE_CATEGORY_IDS } from './financeAndPastureWork';

const GESTATION_DAYS = 283;
/** Number of days before calving in which a cow is no longer milked. */
const DRY_DAYS = 60;
/** Ids of the reasons for moving animals to another pasture. */
const MOVEMENT_PURPOSE = { breeding: 2, calving: 3, dryOff: 4 };

const addCalf = (farm: DemoFarm, day: number, cow: DemoAnimal) => {
  const { random, pastureIds, groupIds, sires } = farm;
  const isFemale = random.happens(0.5);
  return addToHerd(
    farm,
    { breed: getBreedOfCalf(cow.breed, cow.sire?.breed ?? cow.breed), isFemale, born: day },
    {
      animalTypeId: ANIMAL_TYPE.calf,
      animalGenderId: isFemale ? ANIMAL_GENDER.heifer : ANIMAL_GENDER.bullCalf,
      breedStatusId: isFemale ? BREEDING_STATUS.open : 0,
      animalConceptionTypeId: cow.sire === sires.bull ? 1 : 2,
      damId: cow.id,
      sireId: cow.sire?.id ?? 0,
      pastureId: pastureIds['Calf Pasture'],
      cattleGroupIds: [groupIds.Calves],
    },
  );
};

export const recordCalvings = (farm: DemoFarm, day: number) => {
  const { recorder, dates, random, staff } = farm;
  for (const cow of findAnimalsOnRanch(farm).filter(({ dueOn }) => dueOn === day)) {
    const calf = addCalf(farm, day, cow);
    recorder.record('calving', day, staff.manager, {
      calvingDate: dates.utc(day, 8),
      animal: cow.id,
      calveIDs: [calf.id],
      breedingActivityId: null,
      udderScoreId: random.whole(3, 5),
      birthingEaseId: random.happens(0.8) ? 1 : random.whole(2, 3),
    });
    if (!cow.hasCalved) {
      const promotionDate = dates.utc(day, 11);
      recorder.record('promotion', day, staff.owner, {
        animals: [cow.id],
        promotionType: 2,
        promotionDate,
      });
    }
    Object.assign(cow, {
      hasCalved: true,
      isDry: false,
      calvedOn: day,
      bredOn: undefined,
      dueOn: undefined,
    });
    moveToCattleGroup(farm, day, 'Milking Herd', [cow.id]);
    moveToPasture(farm, day, 'Home Paddock', [cow.id], MOVEMENT_PURPOSE.calving);
  }
};

/**
 * Records that animals were bred. Cows are inseminated with bought semen, and heifers are bred by
 * the ranch's own bull.
 */
export const recordBreedings = (farm: DemoFarm, day: number) => {
  const { recorder, dates, random, staff, sires } = farm;
  const isReadyToBreed = ({ isFemale, hasCalved, calvedOn = day, born, bredOn }: DemoAnimal) =>
    isFemale && bredOn === undefined && (hasCalved ? day - calvedOn > 72 : day - born > 440);
  const ready = findAnimalsOnRanch(farm).filter(
    (animal) => !isPregnant(animal) && isReadyToBreed(animal),
  );
  const cows = ready.filter(({ hasCalved }) => hasCalved);
  const heifers = ready.filter(({ hasCalved }) => !hasCalved);
  if (cows[0]) {
    recorder.recordForm('RecordHeatActivityForm', day, staff.milker, [cows[0].id], {
      ActivityEstrusDetectionId: 1,
      ActivityBehaviorsIndicatingHeat: [1, 2],
    });
  }
  const breeds = [...new Set(cows.map(({ breed }) => breed))];
  const breedings = [
    ...breeds.map((breed) => ({
      animals: cows.filter((cow) => cow.breed === breed),
      sire: chooseSire(breed, sires.bySemen, random),
      breedingMethodId: 2,
    })),
    { animals: heifers, sire: sires.bull, breedingMethodId: 1 },
  ];
  for (const { animals, sire, breedingMethodId } of breedings) {
    if (animals.length === 0) continue;
    const bySemen = breedingMethodId === 2;
    recorder.record('breeding', day, staff.manager, {
      breedingDate: dates.date(day),
      animals: getIdsOfAnimals(animals),
      breedingMethodId,
      bull: [sire.id],
      donorCow: null,
      endDate: null,
      technicianName: bySemen ? 'Karl Jensen' : null,
      semenContainerId: bySemen ? 1 : null,
      cost: bySemen ? 32 : 0,
      priceUnitId: 5,
      paymentDate: dates.date(day),
      financeAgentId: bySemen ? 3 : 0,
    });
    if (bySemen)
      addFinanceRecord(
        farm,
        day,
        EXPENSE_TYPE,
        FINANCE_CATEGORY_IDS.breeding,
        32 * animals.length,
        3,
      );
    for (const animal of animals) Object.assign(animal, { bredOn: day, sire });
  }
};

export const recordPregnancyChecks = (farm: DemoFarm, day: number) => {
  const { recorder, dates, random, staff } = farm;
  const cows = findAnimalsOnRanch(farm).filter(
    (cow) => !isPregnant(cow) && day - (cow.bredOn ?? day) >= 35,
  );
  for (const cow of cows) {
    const isPregnant = random.happens(0.74);
    const due = (cow.bredOn ?? day) + GESTATION_DAYS;
    recorder.record('pregnancy-check', day, staff.manager, {
      checkDate: dates.utc(day, 10),
      animals: [cow.id],
      pregnancyCheckMethodId: random.happens(0.7) ? 2 : 1,
      resultId: isPregnant ? BREEDING_STATUS.pregnant : BREEDING_STATUS.open,
      pregnancyDuration: isPregnant ? dates.utc(due, 12) : '',
      sexIdentifiedId: null,
      bloodTestId: null,
      progesteroneLevel: '',
    });
    if (isPregnant) cow.dueOn = due + random.whole(-5, 5);
    else cow.bredOn = undefined;
  }
};

export const dryOffCows = (farm: DemoFarm, day: number) => {
  const cows = findAnimalsOnRanch(farm).filter(
    ({ hasCalved, isDry, dueOn = Number.POSITIVE_INFINITY }) =>
      hasCalved && !isDry && dueOn - day < DRY_DAYS,
  );
  if (cows.length === 0) return;
  for (const cow of cows) cow.isDry = true;
  moveToCattleGroup(farm, day, 'Dry Cows', getIdsOfAnimals(cows));
  moveToPasture(farm, day, 'Dry Cow Lot', getIdsOfAnimals(cows), MOVEMENT_PURPOSE.dryOff);
};
